import { inject, Injectable } from '@angular/core';
import type { Observable, ObservedValueOf } from 'rxjs';
import { combineLatest, defer, filter, finalize, first, map, merge, of, shareReplay, Subject, switchMap, take, takeUntil } from 'rxjs';
import { dataOf } from '../../../core/api/failure';
import { getPassengerKeysFromBooking } from '../../../core/model/booking/booking-keys';
import { isTravelProBooking, isUserOnBooking } from '../../../core/model/booking/booking-predicates';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { bookingIsMissingSsrs } from '../../../core/requests/missing-ssrs';
import type { SsrAvailability } from '../../../core/requests/ssr-availability';
import { SsrService } from '../../../core/requests/ssr-service';
import { StoreService } from '../../../core/state/store-service';

const PERKS = [SsrCode.Wifi, SsrCode.PriorityBoarding];

/** The booking with its perks, or null if there was nothing to add. */
type PerksAdded = Observable<ObservedValueOf<ReturnType<SsrService['addMissingSsrs']>>>;

/** The traveller didn't ask for the perks, so offers that cost money are left out. */
const onlyFree = (availability: SsrAvailability): SsrAvailability => ({
  ...availability,
  segmentSsrs: availability.segmentSsrs.map((segment) => ({
    ...segment,
    ssrs: segment.ssrs.map((offer) => ({
      ...offer,
      passengersAvailability: offer.passengersAvailability.filter(({ value }) => value.price === 0),
    })),
  })),
});

/** Gives holders of the airline's credit card, and everybody on their booking, free wifi and priority boarding. */
@Injectable({ providedIn: 'root' })
export class BarclaysPerksService {
  private readonly store = inject(StoreService);
  private readonly ssrService = inject(SsrService);
  private adding?: PerksAdded;
  private readonly wanted = new Subject<void>();

  getCardholderStatus(): Observable<boolean> {
    return this.store.hasCard$.pipe(take(1));
  }

  /** Whether the booking qualifies: a card holder is among its guests, and it wasn't made by a travel agent. */
  getBarclaysBookingStatus(isTravelAgency = false): Observable<boolean> {
    return this.getCardholderStatus().pipe(
      map((isCardholder) => isCardholder && !isTravelAgency && isUserOnBooking(this.store.snapshot())),
    );
  }

  /** Adds the missing perks. The offers must have been requested with the card holder's number. */
  handleBarclaysPerks(availability: SsrAvailability, isTravelAgency = false): PerksAdded {
    return this.getBarclaysBookingStatus(isTravelAgency).pipe(
      switchMap((hasPerks) => {
        const { booking } = this.store.snapshot();
        if (!hasPerks || !booking || !bookingIsMissingSsrs(booking, PERKS)) return of(null);
        // Later callers share the pending request; a second one would sell the perks twice.
        return (this.adding ??= defer(() => this.ssrService.addMissingSsrs(booking, onlyFree(availability), PERKS)).pipe(
          finalize(() => (this.adding = undefined)),
          shareReplay(1),
        ));
      }),
    );
  }

  /**
   * Adds the missing perks as soon as the member's account shows that the booking qualifies, even if the traveller is on another page by
   * then. Gives up when the booking is discarded or paid for. Each call looks at the guests anew, in place of the last one. Requests the
   * offers unless the caller already has them from a request with the card holder's number.
   */
  addOnceKnown(offers?: SsrAvailability): PerksAdded {
    return defer(() => {
      this.wanted.next();
      return combineLatest([this.store.user$, this.store.hasCard$]).pipe(
        switchMap(() => this.getBarclaysBookingStatus(isTravelProBooking(this.store.snapshot().booking))),
        first(Boolean),
        switchMap(() => (offers ? this.handleBarclaysPerks(offers) : this.addWithOwnOffers())),
        takeUntil(merge(this.wanted, this.store.bookingReset$, this.store.commitUnderWay.pipe(filter(Boolean)))),
      );
    }).pipe(shareReplay(1));
  }

  private addWithOwnOffers(): PerksAdded {
    const { booking, user } = this.store.snapshot();
    if (!booking || !bookingIsMissingSsrs(booking, PERKS)) return of(null);
    const input = { passengerKeys: getPassengerKeysFromBooking(booking), memberId: user?.customerProgramNumber };
    return this.ssrService.getSsrAvailability(input).pipe(
      map((answer) => dataOf(answer).ssrAvailability),
      switchMap((offers) => (offers ? this.handleBarclaysPerks(offers) : of(null))),
    );
  }

  bookingHasBarclaysPerks(): Observable<boolean> {
    return this.store.booking$.pipe(map((booking) => !bookingIsMissingSsrs(booking, PERKS)));
  }
}
