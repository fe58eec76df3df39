/*
 * Shows one offer of a level as an icon, a name and, except for points, an expiry date. The choice
 * supplies the level, year and availability, and the offer supplies the code and metadata. The
 * displayed values are computed signals, so they follow both inputs. A buddy discount also gets a
 * button whose tooltip shows its rules.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { ChoiceBenefit, LevelChoiceBenefit } from '../../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../../core/model/select-benefits';
import { IconSwitchHelper } from '../../../ui/icons/icon-switch-helper';
import { TooltipInfoFilled } from '../../../ui/icons/tooltip-info-filled';
import { TooltipV2 } from '../../../ui/tooltip/tooltip-v2';
import { benefitName } from '../benefit-names';
import { offerMetadata } from '../offer-metadata';
import { formatExpirationDate } from '../selected-benefit';
import { BuddyDiscountRules } from './buddy-discount-rules';
import { levelTheme } from './level-theme';

/**
 * Keyed by benefit code. A code without an entry gives an undefined icon name, so a new benefit
 * needs an entry here too.
 */
const icons: Readonly<Partial<Record<string, string>>> = {
  [ChoiceBenefitCode.BNDL]: 'seat-velmar-circled-icon',
  [ChoiceBenefitCode.BDDY]: 'users-icon-circled',
  [ChoiceBenefitCode.TQPT]: 'tavro-points-icon-circled',
};

/** A benefit that a level offers, in one line. */
@Component({
  selector: 'shared-benefit-info',
  imports: [BuddyDiscountRules, IconSwitchHelper, TooltipInfoFilled, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-3' },
  template: `
    <shared-icon-switch-helper class="flex-none" aria-hidden="true" [iconName]="icon()" [theme]="theme()" />
    <div>
      <p class="font-semibold">
        {{ name() }}
        @if (benefit().code === codes.BDDY) {
          <button
            type="button"
            class="relative ms-1 align-[-4px] after:absolute after:-inset-3"
            aria-label="About buddy discounts"
            initFocusState="false"
            [sharedTooltipV2]="rules"
            [boundarySearchRecursionLimit]="6"
          >
            <shared-tooltip-info-filled width="20" height="20" color="#030712" />
          </button>
        }
      </p>
      @if (benefit().code !== codes.TQPT) {
        <p class="text-[0.8125rem] leading-5 text-muted">Benefit Valid Through: {{ expiration() }}</p>
      }
    </div>
    <ng-template #rules><app-buddy-discount-rules /></ng-template>
  `,
})
export class BenefitInfo {
  readonly choiceBenefit = input.required<ChoiceBenefit>();
  /**
   * Must be an offer for the same level as choiceBenefit, because the colour and the date come
   * from the choice and nothing here compares the two.
   */
  readonly benefit = input.required<LevelChoiceBenefit>();

  /**
   * Templates can reach only class members, so the imported enum is exposed for the comparisons
   * there.
   */
  protected readonly codes = ChoiceBenefitCode;
  protected readonly icon = computed(() => icons[this.benefit().code]);
  /** A level that the member hasn't reached is grey. */
  protected readonly theme = computed(() => (this.choiceBenefit().notAvailable ? 'gray' : levelTheme(this.choiceBenefit().level)));
  protected readonly name = computed(() => benefitName(this.benefit().code, offerMetadata(this.benefit())));
  /**
   * Runs only when the template reads it, so it isn't evaluated for points, whose date line is
   * left out.
   */
  protected readonly expiration = computed(() => formatExpirationDate(this.choiceBenefit().levelYear));
}
