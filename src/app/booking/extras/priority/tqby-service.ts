import { computed, effect, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { Booking } from '../../../core/model/booking/booking';
import { subtractAmounts } from '../../../core/model/money/amounts';
import type { SsrAvailability } from '../../../core/requests/ssr-availability';
import { StoreService } from '../../../core/state/store-service';
import { ChosenExtras } from '../../../travel-commerce/chosen-extras';
import type { ExtraChoice } from '../extra-choice';
import type { TqbyChanges } from './tqby-offers';
import { getTqbyFromSsrAvailability, getTqbyTotal, isTqbyIncludedInBooking, pendingTqby } from './tqby-offers';

const AS_BOOKED: TqbyChanges = { add: [], remove: [] };

/** Remembers whether the traveller wants priority boarding. Everything else is derived from the offers and the current booking. */
@Injectable({ providedIn: 'root' })
export class TqbyService implements ExtraChoice {
  private readonly store = inject(StoreService);
  private readonly booking = toSignal(this.store.bookingNullable$, { requireSync: true });
  private readonly offers = signal<SsrAvailability | null>(null);
  private readonly committed = signal<Booking | null>(null);
  /** Null until the traveller changes something during the visit. */
  private readonly changes = signal<TqbyChanges | null>(null);

  private readonly offer = computed(() => getTqbyFromSsrAvailability(this.offers(), this.booking()));
  /** For all guests on all journeys without it. */
  readonly price = computed(() => this.offer().price);
  readonly individualPrice = computed(() => this.offer().individualPrice);
  readonly quantityInBooking = computed(() => this.offer().quantityInBooking);
  /** Whether it is wanted, or booked and left unchanged. */
  readonly isTqbyinBooking = computed(() => {
    const changes = this.changes();
    return changes ? changes.add.length > 0 : isTqbyIncludedInBooking(this.booking());
  });
  readonly ssrs = computed(() => pendingTqby(this.changes() ?? AS_BOOKED, this.booking() ?? NO_BOOKING, this.offers()));
  readonly total = computed(() => this.totalWith(this.changes() ?? AS_BOOKED));
  /** The part of the total which the session's booking doesn't have yet. */
  readonly unsaved = computed(() => subtractAmounts(this.total(), this.totalWith(AS_BOOKED)));
  /** It is sold only until the trip is booked. */
  readonly hasChanges = () => false;

  constructor() {
    const chosen = inject(ChosenExtras);
    effect(() => chosen.tqby.set(this.isTqbyinBooking() && { price: this.individualPrice(), quantity: this.quantityInBooking() }));
    this.store.bookingReset$.pipe(takeUntilDestroyed()).subscribe(() => this.clearData());
  }

  setOffers(offers: SsrAvailability, committed: Booking | null) {
    this.offers.set(offers);
    this.committed.set(committed);
  }

  private totalWith(changes: TqbyChanges) {
    return getTqbyTotal(changes, this.booking() ?? NO_BOOKING, this.committed(), this.offers());
  }

  setTqbyChanges(changes: TqbyChanges) {
    this.changes.set(changes);
  }

  /** Starts over from the booking. */
  clearData() {
    this.changes.set(null);
    this.committed.set(null);
  }
}

const NO_BOOKING: Booking = { journeys: [], passengers: [] };
