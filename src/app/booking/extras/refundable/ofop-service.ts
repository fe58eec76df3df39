import { computed, effect, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { Booking } from '../../../core/model/booking/booking';
import { subtractAmounts } from '../../../core/model/money/amounts';
import type { SsrAvailability } from '../../../core/requests/ssr-availability';
import { StoreService } from '../../../core/state/store-service';
import { ChosenExtras } from '../../../travel-commerce/chosen-extras';
import type { ExtraChoice } from '../extra-choice';
import type { PendingSsrs } from '../guest-extras';
import { checkIsOfopSelected, getOfopPriceFromSsrAvailability, pendingOfop } from './ofop-offers';

const NOTHING: PendingSsrs = { removeSsrs: [], addSsrs: [] };

/** Remembers whether the traveller wants a refundable booking. Everything else is derived from the offers and the current booking. */
@Injectable({ providedIn: 'root' })
export class OfopService implements ExtraChoice {
  private readonly store = inject(StoreService);
  private readonly booking = toSignal(this.store.bookingNullable$, { requireSync: true });
  private readonly offers = signal<SsrAvailability | null>(null);
  private readonly committed = signal<Booking | null>(null);
  /** Null until the traveller changes something during the visit. */
  private readonly wanted = signal<boolean | null>(null);

  /** For all guests on all journeys. */
  readonly ofopPrice = computed(() => getOfopPriceFromSsrAvailability(this.offers()));
  /** Whether it is wanted, or booked and left unchanged. */
  readonly isOfopinBooking = computed(() => this.wanted() ?? checkIsOfopSelected(this.booking()));
  readonly ssrs = computed(() => {
    const wanted = this.wanted();
    return wanted === null ? NOTHING : pendingOfop(wanted, this.booking(), this.offers());
  });
  /** The price on top of what is already paid. */
  readonly total = computed(() => (this.isOfopinBooking() && !checkIsOfopSelected(this.committed()) ? this.ofopPrice() : 0));
  /** The part of the total which the session's booking doesn't have yet. */
  readonly unsaved = computed(() => {
    const isSaved = checkIsOfopSelected(this.booking()) && !checkIsOfopSelected(this.committed());
    return subtractAmounts(this.total(), isSaved ? this.ofopPrice() : 0);
  });
  /** It is sold only until the trip is booked. */
  readonly hasChanges = () => false;

  constructor() {
    const chosen = inject(ChosenExtras);
    effect(() => chosen.ofopPrice.set(this.isOfopinBooking() && this.ofopPrice()));
    this.store.bookingReset$.pipe(takeUntilDestroyed()).subscribe(() => this.clearData());
  }

  setOffers(offers: SsrAvailability, committed: Booking | null) {
    this.offers.set(offers);
    this.committed.set(committed);
  }

  addOfop() {
    this.wanted.set(true);
  }

  removeOfop() {
    this.wanted.set(false);
  }

  /** Starts over from the booking. */
  clearData() {
    this.wanted.set(null);
    this.committed.set(null);
  }
}
