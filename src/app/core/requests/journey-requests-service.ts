import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, forkJoin, of, switchMap } from 'rxjs';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { BookingInitService } from '../api/booking-init-service';
import { dataOf } from '../api/failure';
import { BookingDataService, requestOf } from '../booking/booking-data-service';
import type { Booking, Journey } from '../model/booking/booking';
import { getPassengerKeysFromBooking } from '../model/booking/booking-keys';
import { SsrBundleMode } from '../model/booking/request-codes';
import { SsrCode } from '../model/booking/ssr-codes';
import { StoreService } from '../state/store-service';
import { getSsrs } from './booked-ssrs';
import { requestsToResell } from './requests-to-resell';
import { SsrService } from './ssr-service';

const journeyOf = ({ journeys }: Booking, key: string): Journey => {
  const journey = journeys.find(({ journeyKey }) => journeyKey === key);
  if (!journey) throw new Error('The booking has no such journey.');
  return journey;
};

/** Moves the guests' special services when another journey replaces theirs. */
@Injectable({ providedIn: 'root' })
export class JourneyRequestsService {
  private readonly ssrService = inject(SsrService);
  private readonly bookings = inject(BookingDataService);
  private readonly session = inject(BookingInitService);
  private readonly notifications = inject(NotificationService);
  private readonly store = inject(StoreService);

  /** Removes the charges for better seats, because seats don't move to the new journey. */
  removeSeatSsrsOnJourney(journeyKey: string) {
    return this.session.waitForToken().pipe(
      switchMap((dotrezToken) => {
        const ssrCodes = [SsrCode.PremiumEconomySeat, SsrCode.FirstClassSeat];
        const paid = getSsrs(this.store.snapshot().booking, { journeyKeys: [journeyKey], ssrCodes });
        return this.ssrService.vexaRemoveSsrsGraph({ dotrezToken, ssrKeys: paid.map(({ ssrKey }) => ssrKey) });
      }),
    );
  }

  /** Adds the special services of a committed journey to the new one that replaces it. */
  resellSsrsOnJourney(fromJourneyKey: string, toJourneyKey: string): Observable<unknown> {
    return defer(() => {
      const booking = this.store.snapshot().booking!;
      const passengerKeys = getPassengerKeysFromBooking(booking);
      return forkJoin([
        this.bookings.getBooking(requestOf(booking)),
        this.ssrService.getSsrAvailability({ passengerKeys }),
        this.ssrService.getSsrAvailability({ passengerKeys, ssrAvailabilityMode: SsrBundleMode.BundledSsrs }),
      ]).pipe(
        switchMap(([committed, offered, bundled]) => {
          const before = dataOf(committed).booking!;
          const to = journeyOf(booking, toJourneyKey);
          const [offers, included] = [offered, bundled].map((answer) => dataOf(answer).ssrAvailability!);
          const { keys, petsLeftBehind } = requestsToResell(before, journeyOf(before, fromJourneyKey), toJourneyKey, offers!, included!);
          petsLeftBehind.forEach((guest) => this.tellOfPet(booking, guest, to));
          return keys.length ? this.ssrService.addSsrs(keys) : of(null);
        }),
      );
    });
  }

  private tellOfPet({ passengers }: Booking, passengerKey: string, { designator }: Journey) {
    const firstName = passengers.find(({ value }) => value.passengerKey === passengerKey)?.value.name?.first ?? '';
    const text = `Could not add Pet in Cabin for Guest ${firstName}. The Pet in Cabin limit was already reached for the flight to ${designator.destination}.`;
    void this.notifications.showSticky(text, { type: NotificationType.Error });
  }
}
