import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { addAmounts } from '../core/model/money/amounts';
import { countInfants } from '../core/model/booking/booking-predicates';
import { counted } from '../core/model/wording';
import { StoreService } from '../core/state/store-service';
import { ChosenExtras } from './chosen-extras';

/**
 * What the whole new trip costs so far: everything in the session's booking (flights, bundles, seats, bags, extras and the car), the hotel
 * room and trip protection. A page adds what the traveller has chosen on it but not saved yet.
 */
@Injectable({ providedIn: 'root' })
export class TripSum {
  private readonly booking = toSignal(inject(StoreService).bookingNullable$, { requireSync: true });
  private readonly extras = inject(ChosenExtras);

  readonly dollars = computed(() =>
    addAmounts(
      this.booking()?.breakdown?.balanceDue ?? 0,
      this.extras.hotel()?.selectedRoom?.totalInclusivePrice ?? 0,
      this.extras.insurancePremium() ?? 0,
    ),
  );
  readonly points = computed(() => Math.max(this.booking()?.breakdown?.pointsBalanceDue ?? 0, 0));
  /** Such as "2 Guests, 1 Lap Infant". */
  readonly guests = computed(() => {
    const { passengers = [] } = this.booking() ?? {};
    const infants = countInfants(passengers);
    return [passengers.length && counted(passengers.length, 'Guest'), infants && counted(infants, 'Lap Infant')].filter(Boolean).join(', ');
  });
}
