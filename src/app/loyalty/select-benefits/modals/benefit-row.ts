/*
 * Draws one benefit as a round icon beside its name, with an expiry line unless its code is TQPT
 * and a rules tooltip if it is BDDY. Everything shown derives from the single benefit input: its
 * code selects the icon and the optional parts, while its tier leads to a theme and the theme to
 * the colors. These steps are computed signals, so binding another benefit updates the whole row
 * despite OnPush.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ChoiceBenefitCode } from '../../../core/model/select-benefits';
import { TavroPointsIcon } from '../../../ui/icons/tavro-points-icon';
import { themeColors } from '../../../ui/icons/theme-colors';
import { TooltipInfoFilled } from '../../../ui/icons/tooltip-info-filled';
import { TooltipV2 } from '../../../ui/tooltip/tooltip-v2';
import { BuddyDiscountIconPlain } from '../../icons/buddy-discount-icon-plain';
import { VelmarSeatIcon } from '../../icons/velmar-seat-icon';
import { benefitName } from '../benefit-names';
import { BuddyDiscountRules } from '../cards/buddy-discount-rules';
import { themeOfShortCode } from '../cards/level-theme';
import type { SelectedBenefit } from '../selected-benefit';

/** A benefit that the member is about to confirm. */
@Component({
  selector: 'app-benefit-row',
  imports: [BuddyDiscountIconPlain, BuddyDiscountRules, DatePipe, TavroPointsIcon, TooltipInfoFilled, TooltipV2, VelmarSeatIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-3 text-start' },
  template: `
    <span
      class="flex size-10 flex-none items-center justify-center rounded-full border"
      aria-hidden="true"
      [style.background]="colors().fill"
      [style.border-color]="colors().stroke"
    >
      @switch (benefit().name) {
        @case (codes.BNDL) {
          <shared-velmar-seat-icon [fill]="colors().secondaryFill" />
        }
        @case (codes.BDDY) {
          <shared-buddy-discount-icon-plain [fill]="colors().secondaryFill" />
        }
        @case (codes.TQPT) {
          <shared-tavro-points-icon [theme]="theme()" />
        }
      }
    </span>
    <div>
      <p class="font-semibold">
        {{ name() }}
        @if (benefit().name === codes.BDDY) {
          <button
            type="button"
            class="relative ms-1 align-[-3px] after:absolute after:-inset-3"
            aria-label="About buddy discounts"
            initFocusState="false"
            topOffset="3"
            [sharedTooltipV2]="rules"
            [boundarySearchRecursionLimit]="4"
          >
            <shared-tooltip-info-filled width="16" height="16" color="#030712" />
          </button>
        }
      </p>
      @if (benefit().name !== codes.TQPT) {
        <p class="text-[0.8125rem] text-muted">Benefit Valid Through: {{ benefit().expiration | date: 'MMM d, y' : '' : 'en-US' }}</p>
      }
    </div>
    <ng-template #rules><app-buddy-discount-rules /></ng-template>
  `,
})
export class BenefitRow {
  /**
   * A required input can't be read until the parent has bound it, so the values below are computed
   * lazily instead of being read in field initializers.
   */
  readonly benefit = input.required<SelectedBenefit>();

  /**
   * Held as a field because the template can reach only members of the class, not imported enums.
   */
  protected readonly codes = ChoiceBenefitCode;
  /**
   * The metadata goes in with the code, so two benefits with the same code can still get different
   * names.
   */
  protected readonly name = computed(() => benefitName(this.benefit().name, this.benefit().metadata));
  /**
   * Passed on whole to the points icon, whereas the other two icons take just a fill from the
   * colors.
   */
  protected readonly theme = computed(() => themeOfShortCode(this.benefit().tier));
  /**
   * Built on the theme rather than on the benefit, so the circle and the icon inside it always
   * belong to the same level.
   */
  protected readonly colors = computed(() => themeColors(this.theme()));
}
