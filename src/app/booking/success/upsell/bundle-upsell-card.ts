/*
 * Draws a card from a single input, the code of the upgrade. Two values computed from it feed the
 * template: the bundle's record, which gives the name, the number of checked bags and the theme in
 * the picture's file name, and the label of the included seat. The button redeems nothing by
 * itself. Its click goes out as an event, which the upsell card passes on as a wish to open the
 * trip.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { BundleCode, BUNDLES, soldBundleOf } from '../../../core/model/booking/bundles';
import { includedSeatOf } from '../../../core/seats/seat-class';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { CheckedBagIcon } from '../../../ui/icons/checked-bag-icon';
import { Plus } from '../../../ui/icons/plus';
import { VelmarSeat } from '../../../ui/icons/velmar-seat';

/** Reminds a member that they have a bundle upgrade for this trip. */
@Component({
  selector: 'shared-bundle-upsell-card',
  imports: [ButtonsSecondary, CheckedBagIcon, Plus, VelmarSeat],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block overflow-hidden p-0! text-start' },
  template: `
    <p class="bg-navy px-4 py-2 text-sm font-semibold text-white">My Tavry Rewards<sup>®</sup> Benefit</p>
    <div class="flex flex-col gap-4 p-4 sm:flex-row">
      <img
        class="mx-auto h-32 w-32 shrink-0"
        width="128"
        height="128"
        alt="Airplane seat illustration"
        [src]="'/assets/icons/bundle-upsell-seat-' + bundle().theme + '.svg'"
      />
      <div class="min-w-0 flex-1">
        <h2 class="text-[1.0625rem] leading-6">You have a {{ bundle().name }} bundle upgrade available!</h2>
        <p class="mt-1 text-sm">Apply to your booking now and get:</p>
        <ul class="mt-2 flex flex-col gap-1.5 text-sm text-primary-dark">
          <li class="flex items-center gap-2.5">
            <shared-checked-bag-icon class="flex" width="16" height="16" color="currentColor" />
            <span class="text-ink">{{ bundle().bags.checked }} Checked {{ bundle().bags.checked > 1 ? 'Bags' : 'Bag' }}</span>
          </li>
          <li class="flex items-center gap-2.5">
            <shared-velmar-seat class="size-4" />
            <span class="text-ink">{{ seat() }} Seat</span>
          </li>
          <li class="flex items-center gap-2.5"><ui-plus class="size-4" /><span class="text-ink">And more!</span></li>
        </ul>
        <button
          type="button"
          sharedButtonsSecondary
          size="lg"
          class="mt-4 w-full"
          aria-label="Redeem My Upgrade: Redeem bundle upgrade"
          (click)="ctaClicked.emit()"
        >
          Redeem My Upgrade
        </button>
      </div>
    </div>
  `,
})
export class BundleUpsellCard {
  readonly upgradeBundleCode = input.required<BundleCode>();

  readonly ctaClicked = output();

  /**
   * The upgrade code is first mapped to the bundle it is sold as, because BUNDLES is looked up by
   * that. A code that maps to none falls back to QIRER, so the template has a record to read
   * instead of failing on undefined.
   */
  protected readonly bundle = computed(() => BUNDLES[soldBundleOf(this.upgradeBundleCode()) ?? BundleCode.QIRER]);
  /**
   * Looked up from the upgrade code itself, not from the bundle above, so the QIRER fallback has
   * no effect on it.
   */
  protected readonly seat = computed(() => includedSeatOf(this.upgradeBundleCode()));
}
