import { computed, inject, Injectable, signal } from '@angular/core';
import { PressedPlaces } from '../../core/booking/pressed-places';
import type { SpoilageFactors } from '../../core/booking/spoilage/spoilage-data-service';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import type { Flows } from '../../core/model/booking/booking-codes';
import type { SsrCode } from '../../core/model/booking/ssr-codes';
import { subtractAmounts } from '../../core/model/money/amounts';
import { isInTheMaking } from '../../core/navigation/flow';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import { getBagChanges, haveBagsChanged } from './bag-changes';
import { getCurrentBagCost } from './bag-cost';
import { pressBag } from './bag-ladder';
import type { BagSlot, JourneyPaxBags } from './bag-slots';
import * as slots from './bag-slots';
import { matchJourneys, matchSelections } from './match-bags';

/** Everything the bags page loads for a visit. */
export interface LoadedBags {
  flow: Flows;
  /** The booking in the current session. */
  stateBooking: Booking;
  /** The last committed booking; for a new booking, the same as `stateBooking`. */
  committedBooking: Booking;
  /** With the names shown on the page. */
  guests: readonly Passenger[];
  /** The bags on offer, including bundle prices. */
  ssrAvailability: SsrAvailability;
  /** The bags each guest has and can buy, as the visit begins. */
  journeyPaxBags: JourneyPaxBags;
  /** The refundable share of the price paid, by journey. */
  factors: SpoilageFactors;
  /** The refundable part of the price paid for bags on the edited journeys; 0 for a booking that isn't committed yet. */
  oldBagFees: number;
}

/**
 * Keeps the bags chosen on a bags page, which provides it. Both views of the page read and change them here; prices and writes are derived.
 */
@Injectable()
export class BagsService {
  private readonly pressed = inject(PressedPlaces);
  private readonly loadedCell = signal<LoadedBags | null>(null);
  /** `null` until the page has loaded its booking and the offers. */
  readonly loaded = this.loadedCell.asReadonly();
  private readonly bags = signal<JourneyPaxBags>({});
  readonly journeyPaxBags = this.bags.asReadonly();

  /** The changes to write; `null` before the load, when nothing may be written. */
  readonly changes = computed(() => {
    const loaded = this.loadedCell();
    return loaded && getBagChanges(this.bags(), loaded.stateBooking);
  });
  /** Whether a choice isn't saved yet, or something saved isn't committed. */
  readonly hasChanges = computed(() => {
    const loaded = this.loadedCell();
    return !!loaded && (this.isUnsaved() || haveBagsChanged(loaded.stateBooking, loaded.committedBooking, Object.keys(this.bags())));
  });
  /** The price of the chosen bags; on a booked trip the difference from before, negative for a refund. */
  readonly addedBagCost = computed(() => {
    const loaded = this.loadedCell();
    if (!loaded) return 0;
    if (isInTheMaking(loaded.flow) && !this.isUnsaved()) return getCurrentBagCost(loaded.stateBooking);
    return subtractAmounts(slots.getBagsTotalPrice(this.bags()), loaded.oldBagFees);
  });

  /** The part of that price which the session's booking doesn't have yet. */
  readonly unsavedBagCost = computed(() => this.changes()?.cost ?? 0);

  readonly isUnsaved = computed(() => {
    const changes = this.changes();
    return !!changes && changes.keysToAdd.length + changes.keysToRemove.length > 0;
  });

  setupBags(loaded: LoadedBags) {
    this.loadedCell.set(loaded);
    this.bags.set(loaded.journeyPaxBags);
  }

  /** Sets the session's booking after a write, whether or not it succeeded. The chosen bags stay as they are. */
  updateStateBooking(stateBooking: Booking) {
    this.loadedCell.update((loaded) => loaded && { ...loaded, stateBooking });
  }

  pressBag(ssrCode: SsrCode | string, journeyKey: string, passengerKeys: readonly string[]) {
    this.bags.update((bags) => pressBag(bags, ssrCode, journeyKey, passengerKeys));
    this.rememberPress(journeyKey, passengerKeys[0]);
  }

  /** Copies a guest's bags to the return journey. What this changes there is also undone there, so it counts as a press on that journey. */
  applyToReturn(passengerKey: string) {
    const before = this.bags();
    this.matchJourneys([passengerKey]);
    const changed = Object.entries(this.bags()).find(([journeyKey, guests]) => guests[passengerKey] !== before[journeyKey]![passengerKey]);
    if (changed) this.rememberPress(changed[0], passengerKey);
  }

  /** Copies these guests' bags from the first journey to the return journey. */
  matchJourneys(passengerKeys: readonly string[]) {
    this.bags.update((bags) => matchJourneys(bags, passengerKeys));
  }

  /** Gives all guests on a journey the same bags as the guest with the most. */
  matchSelections(journeyKey: string, of: readonly BagSlot[]) {
    this.bags.update((bags) => matchSelections(bags, journeyKey, of));
  }

  reset() {
    this.loadedCell.set(null);
    this.bags.set({});
  }

  private rememberPress(journeyKey: string, passengerKey: string | undefined) {
    const booking = this.loadedCell()?.stateBooking;
    const segmentKey = booking?.journeys.find((journey) => journey.journeyKey === journeyKey)?.segments[0]?.segmentKey;
    if (booking && segmentKey && passengerKey) this.pressed.add('bags', booking, { segmentKey, passengerKey });
  }

  // Queries of both views, about one journey or all of them.
  getCarryOnBags(journeyKey?: string) {
    return slots.getCarryOnBags(this.bags(), journeyKey);
  }
  getCheckedBags(journeyKey?: string) {
    return slots.getCheckedBags(this.bags(), journeyKey);
  }
  getCarryOnSelectedCount(journeyKey?: string) {
    return slots.getCarryOnSelectedCount(this.bags(), journeyKey);
  }
  getCheckedSelectedCount(journeyKey?: string) {
    return slots.getCheckedSelectedCount(this.bags(), journeyKey);
  }
  getCarryOnTotalPrice(journeyKey?: string) {
    return slots.getCarryOnTotalPrice(this.bags(), journeyKey);
  }
  getCheckedTotalPrice(journeyKey?: string) {
    return slots.getCheckedTotalPrice(this.bags(), journeyKey);
  }
  getPaidKinds(journeyKey?: string) {
    return slots.getPaidKinds(this.bags(), journeyKey);
  }
}
