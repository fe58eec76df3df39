import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { AwardIcon } from '../../../../ui/icons/award-icon';
import { nextBundleOf } from './next-bundle';

/** Tells a member that guests of a flight can be upgraded to the next bundle. Each of them has a button for it. */
@Component({
  selector: 'shared-manage-trip-bundle-upgrade',
  imports: [AwardIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <div class="flex items-center gap-3 rounded-xl bg-tint px-3.5 py-3">
      <shared-award-icon class="flex-none text-primary" aria-hidden="true" />
      <p class="text-[0.8125rem] leading-4.5">
        <b class="font-semibold text-ink-navy"
          >Way to go! You have {{ numberOfUpgrades() }} bundle {{ numberOfUpgrades() > 1 ? 'upgrades' : 'upgrade' }} you can use now.</b
        >
        You're now eligible to sit in {{ nextBundle() }}.
      </p>
    </div>
  `,
})
export class BundleUpgradeCard {
  readonly currentBundle = input.required<string>();
  readonly numberOfUpgrades = input.required<number>();

  protected readonly nextBundle = computed(() => nextBundleOf(this.currentBundle()));
}
