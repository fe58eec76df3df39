/*
 * Shows a card with a greeting, a hint on how to use the upgrades and a fixed list of perks. The
 * parent supplies the name and the count, from which both sentences are computed, so they change
 * together with the inputs. Nothing is loaded or checked here: the parent has to leave the card
 * out when there is no name or no upgrade.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BagOutlineBlue } from '../../../../ui/icons/bag-outline-blue';
import { Gift } from '../../../../ui/icons/gift';
import { Plus } from '../../../../ui/icons/plus';
import { SeatVelmarIcon } from '../../../../ui/icons/seat-velmar-icon';

/** Reminds members of bundle upgrades that they can use after the purchase. */
@Component({
  selector: 'shared-bundle-upgrade-reminder',
  imports: [BagOutlineBlue, Gift, Plus, SeatVelmarIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block lg:flex lg:items-center lg:gap-8' },
  template: `
    <div class="flex items-center gap-3 lg:flex-1">
      <span class="flex size-10 shrink-0 items-center justify-center rounded-full bg-tint text-primary"
        ><shared-gift class="size-6"
      /></span>
      <div class="min-w-0">
        <h2 class="text-base leading-6">{{ heading() }}</h2>
        <p class="text-[0.8125rem] leading-4.5 text-muted">{{ text() }}</p>
      </div>
    </div>
    <ul class="mt-3 flex flex-wrap gap-x-5 gap-y-2 text-[0.8125rem] leading-4.5 text-ink-navy lg:mt-0 lg:flex-col xl:flex-row">
      <li class="flex items-center gap-2"><ui-bag-outline-blue class="size-6" /> Extra checked bags</li>
      <li class="flex items-center gap-2"><shared-seat-velmar-icon width="24" height="24" fill="var(--color-primary)" /> Roomier seats</li>
      <li class="flex items-center gap-2">
        <span class="flex size-6 p-1 text-primary"><ui-plus /></span> Priority perks and more
      </li>
    </ul>
  `,
})
export class BundleUpgradeReminder {
  /**
   * Starts the heading, so an empty name would leave it beginning with a comma.
   */
  readonly guestName = input.required<string>();
  readonly upgradeCount = input.required<number>();

  /**
   * Names the number only from two upwards: a count of 1 gives "you have a Bundle Upgrade
   * available!", a count of 3 gives "you have 3 Bundle Upgrades available!". A count of 0 would
   * read "0 Bundle Upgrades".
   */
  protected readonly heading = computed(() => {
    const count = this.upgradeCount();
    return `${this.guestName()}, you have ${count === 1 ? 'a Bundle Upgrade' : `${count} Bundle Upgrades`} available!`;
  });
  /**
   * Here the count only decides the plural: 1 gives "your Bundle Upgrade after checkout", 2 or
   * more give "your Bundle Upgrades after checkout".
   */
  protected readonly text = computed(
    () =>
      `Complete your flight booking with Qira or Qirer to apply your Bundle Upgrade${
        this.upgradeCount() === 1 ? '' : 's'
      } after checkout for a more comfortable, elevated trip.`,
  );
}
