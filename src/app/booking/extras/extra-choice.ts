import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { Booking } from '../../core/model/booking/booking';
import type { ExtraSsrCode } from '../../core/model/booking/ssr-codes';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import { StoreService } from '../../core/state/store-service';
import type { PendingSsrs } from './guest-extras';
import { findExtraOffer, getBookedExtra, hasExtra, toKeyCounts } from './guest-extras';

/** Every guest on every journey. Guests have the same bundle on all flights of a journey. */
const guestsOn = (booking: Booking | null) =>
  (booking?.journeys ?? []).flatMap(({ journeyKey, segments }) =>
    (segments[0]?.passengerSegment ?? []).map(({ value }) => ({ paxKey: value.passengerKey, journeyKey, bundleCode: value.bundleCode })),
  );

/**
 * An extra that is sold to all guests or none, and only until the trip is booked. Remembers whether the traveller wants it, and derives
 * everything else from the offers and the current booking.
 */
export abstract class ExtraChoice {
  protected abstract readonly code: ExtraSsrCode;
  protected readonly isInBundle: (bundleCode?: string | null) => boolean = () => false;

  private readonly store = inject(StoreService);
  protected readonly booking = toSignal(this.store.bookingNullable$, { requireSync: true });
  private readonly offers = signal<SsrAvailability | null>(null);
  protected readonly committed = signal<Booking | null>(null);
  /** Null until the traveller changes something during the visit. */
  protected readonly wanted = signal<boolean | null>(null);

  /** The guests' journeys on which their bundle doesn't already include it. */
  private readonly places = computed(() =>
    guestsOn(this.booking())
      .filter(({ bundleCode }) => !this.isInBundle(bundleCode))
      .map((each) => ({
        offer: findExtraOffer(this.offers(), this.code, each),
        isBooked: hasExtra(this.booking(), this.code, each),
        ssrKeys: getBookedExtra(this.booking(), this.code, each).ssrKeys,
      })),
  );
  protected readonly prices = computed(() => this.places().flatMap(({ offer }) => offer?.price ?? []));
  /** For all guests together. */
  readonly price = computed(() => addAmounts(...this.prices()));
  private readonly missing = computed(() =>
    this.wanted() ? this.places().flatMap(({ offer, isBooked }) => (offer && !isBooked ? offer : [])) : [],
  );
  /** The changes that must be sent. */
  readonly ssrs = computed((): PendingSsrs => ({
    removeSsrs: this.wanted() === false ? this.places().flatMap(({ ssrKeys }) => ssrKeys) : [],
    addSsrs: toKeyCounts(this.missing().map(({ ssrKey }) => ssrKey)),
  }));
  /** The part of the total which the session's booking doesn't have yet. */
  readonly unsaved = computed(() =>
    this.wanted() === false ? subtractAmounts(0, this.paidIn(this.booking())) : addAmounts(...this.missing().map(({ price }) => price)),
  );

  constructor() {
    this.store.bookingReset$.pipe(takeUntilDestroyed()).subscribe(() => this.clearData());
  }

  /** The price on top of what is already paid. */
  total() {
    return subtractAmounts(addAmounts(this.paidIn(this.booking()), this.unsaved()), this.paidIn(this.committed()));
  }

  setOffers(offers: SsrAvailability, committed: Booking | null) {
    this.offers.set(offers);
    this.committed.set(committed);
  }

  /** Starts over from the booking. */
  clearData() {
    this.wanted.set(null);
    this.committed.set(null);
  }

  private paidIn(booking: Booking | null) {
    return addAmounts(...guestsOn(booking).map((each) => getBookedExtra(booking, this.code, each).price));
  }
}
