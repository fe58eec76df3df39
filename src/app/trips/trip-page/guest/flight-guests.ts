/*
 * Shows the guests of one journey, with a heading above them when there are several. The journey
 * key and the trip signal of the page's service lead to the guests and to the bundle they share,
 * which is then shown in the heading and hidden on the cards. Upgrade offers take the opposite
 * way: the rendered cards report them, and they are merged here into one offer for each next
 * bundle.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, viewChildren } from '@angular/core';
import { ManageTripService } from '../manage-trip-service';
import { BundleUpgradeCard } from '../offers/upgrade/bundle-upgrade-card';
import { nextBundleOf } from '../offers/upgrade/next-bundle';
import { FlightBundleBadge } from './flight-bundle-badge';
import { guestBundleOf, guestBundleText } from './guest-bundle-text';
import { PassengerCard } from './passenger-card';

/**
 * Guests are compared by the text they would see, not by their codes. For example, two guests on
 * an SA fare both read NRSA, whatever their bundle codes are.
 */
const textOf = ({ productClass, bundleCode }: ReturnType<typeof guestBundleOf>) => guestBundleText(productClass, bundleCode);

/** The guests of one flight. What several of them share is said once, above them. */
@Component({
  selector: 'app-flight-guests',
  imports: [BundleUpgradeCard, FlightBundleBadge, PassengerCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col' },
  template: `
    @if (guests().length > 1) {
      <div class="flex min-h-11 items-center justify-between gap-3 large-letters:flex-wrap large-letters:gap-y-0 large-letters:pb-2">
        <h3 class="text-base">{{ guests().length }} Guests</h3>
        @if (sharedBundle(); as bundle) {
          <shared-flight-bundle-badge [productClass]="bundle.productClass" [bundleCode]="bundle.bundleCode" />
        }
      </div>
    }
    <!-- Below the guests, because it loads late and would move them. It reads their cards, which must not be half created. -->
    @for (upgrade of upgrades(); track upgrade.currentBundle) {
      <div class="order-last grid overflow-hidden py-3" animate.enter="growing" animate.leave="shrinking">
        <shared-manage-trip-bundle-upgrade
          class="min-h-0"
          [currentBundle]="upgrade.currentBundle"
          [numberOfUpgrades]="upgrade.numberOfUpgrades"
        />
      </div>
    }
    @for (guest of guests(); track guest.value.passengerKey) {
      <shared-manage-trip-passenger-card
        class="-mx-[16px] border-line px-[16px] not-first:border-t"
        [journeyKey]="journeyKey()"
        [passenger]="guest.value"
        [hideBundle]="!!sharedBundle()"
      />
    }
  `,
  styleUrl: './flight-guests.css',
})
export class FlightGuests {
  private readonly trip = inject(ManageTripService).trip;

  readonly journeyKey = input.required<string>();

  /**
   * Filled from the rendered view, so the upgrades are computed again as cards appear or go.
   */
  private readonly cards = viewChildren(PassengerCard);

  protected readonly guests = computed(() => this.trip()?.booking.passengers ?? []);
  /** Null if the guests have different bundles, if there is only one guest, or if another airline has sold the flight. */
  protected readonly sharedBundle = computed(() => {
    const trip = this.trip();
    const journey = trip?.booking.journeys.find(({ journeyKey }) => journeyKey === this.journeyKey());
    // The product class comes from the journey's first fare and is the same for all guests, so a
    // difference can come only from the bundle codes.
    const [first, ...others] = this.guests().map(({ value }) => guestBundleOf(journey, value.passengerKey));
    // With no guest or a single one the length is 0, which ends the check before the possibly
    // missing first bundle is used.
    const isShared = others.length && others.every((bundle) => textOf(bundle) === textOf(first!));
    return isShared && !trip?.interlineBooking ? first! : null;
  });
  /** One for each bundle to which guests can be upgraded. */
  protected readonly upgrades = computed(() => {
    const all = this.cards().flatMap((card) => card.bundleUpgrade() ?? []);
    // A later entry replaces an earlier one with the same key. Two cards that lead to the same
    // next bundle give one offer, with the values of the second card.
    return [...new Map(all.map((upgrade) => [nextBundleOf(upgrade.currentBundle), upgrade])).values()];
  });
}
