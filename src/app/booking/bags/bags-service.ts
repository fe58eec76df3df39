import { computed, Injectable, signal } from '@angular/core';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import type { Flows } from '../../core/model/booking/booking-codes';
import type { SsrCode } from '../../core/model/booking/ssr-codes';
import { subtractAmounts } from '../../core/model/money/amounts';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import type { SpoilageFactors } from '../../core/booking/spoilage/spoilage-data-service';
import { getBagChanges, haveBagsChanged } from './bag-changes';
import { getCurrentBagCost } from './bag-cost';
import { pressBag } from './bag-ladder';
import type { BagSlot, JourneyPaxBags } from './bag-slots';
import * as slots from './bag-slots';
import { isInTheMaking } from './bags-flow';
import { matchJourneys, matchSelections } from './match-bags';

/** What a visit to the bags page has read. */
export interface LoadedBags {
  flow: Flows;
  /** As the session holds it. */
  stateBooking: Booking;
  /** As last committed; of a new booking the same. */
  committedBooking: Booking;
  /** With the names that the page calls them by. */
  guests: readonly Passenger[];
  /** What can be bought, with the bundles' prices in it. */
  ssrAvailability: SsrAvailability;
  /** What the guests have and can have, before the first press. */
  journeyPaxBags: JourneyPaxBags;
  /** By journey, the share that comes back of what was paid. */
  factors: SpoilageFactors;
  /** What was paid for bags on the journeys being edited, as far as it comes back; 0 for a booking in the making. */
  oldBagFees: number;
}

/** Holds the bags chosen on a bags page, which provides it. Both of its views show and press them here; prices and writes follow from them. */
@Injectable()
export class BagsService {
  private readonly loadedCell = signal<LoadedBags | null>(null);
  /** `null` until the page has read its booking and the offers. */
  readonly loaded = this.loadedCell.asReadonly();
  private readonly bags = signal<JourneyPaxBags>({});
  readonly journeyPaxBags = this.bags.asReadonly();

  /** What the booking must be told; `null` before the load, when nothing may be written. */
  readonly changes = computed(() => {
    const loaded = this.loadedCell();
    return loaded && getBagChanges(this.bags(), loaded.stateBooking);
  });
  /** Whether something chosen isn't written yet, or something written isn't committed. */
  readonly hasChanges = computed(() => {
    const loaded = this.loadedCell();
    return !!loaded && (this.isUnsaved() || haveBagsChanged(loaded.stateBooking, loaded.committedBooking, Object.keys(this.bags())));
  });
  /** What the chosen bags cost; on a booked trip what they cost more than before, below 0 when money comes back. */
  readonly addedBagCost = computed(() => {
    const loaded = this.loadedCell();
    if (!loaded) return 0;
    if (isInTheMaking(loaded.flow) && !this.isUnsaved()) return getCurrentBagCost(loaded.stateBooking);
    return subtractAmounts(slots.getBagsTotalPrice(this.bags()), loaded.oldBagFees);
  });

  private readonly isUnsaved = computed(() => {
    const changes = this.changes();
    return !!changes && changes.keysToAdd.length + changes.keysToRemove.length > 0;
  });

  /** Takes what a visit has read. */
  setupBags(loaded: LoadedBags) {
    this.loadedCell.set(loaded);
    this.bags.set(loaded.journeyPaxBags);
  }

  /** Takes the session's booking as it is after a write, successful or not; the choice stays. */
  updateStateBooking(stateBooking: Booking) {
    this.loadedCell.update((loaded) => loaded && { ...loaded, stateBooking });
  }

  /** One press on a bag, for one guest or for several at once. */
  pressBag(ssrCode: SsrCode | string, journeyKey: string, passengerKeys: readonly string[]) {
    this.bags.update((bags) => pressBag(bags, ssrCode, journeyKey, passengerKeys));
  }

  /** Gives guests the bags of the first journey on the way back too. */
  matchJourneys(passengerKeys: readonly string[]) {
    this.bags.update((bags) => matchJourneys(bags, passengerKeys));
  }

  /** Gives all guests of a journey what the one with the most bags has. */
  matchSelections(journeyKey: string, of: readonly BagSlot[]) {
    this.bags.update((bags) => matchSelections(bags, journeyKey, of));
  }

  /** Forgets what a visit has read and chosen. */
  reset() {
    this.loadedCell.set(null);
    this.bags.set({});
  }

  // What both views ask, of one journey or of all.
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
}
