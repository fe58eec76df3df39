/*
 * Carries the guests' special services through a flight change. One path removes the seat charges
 * of a journey. The other compares the booking read from the server with the new journey, buys
 * again what the new flight offers, and tells the traveller about the rest. Both read the store's
 * booking only after subscription and send their changes through `SsrService`, which stores the
 * returned booking. The message about lost services outlives the stream that raised it.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, first, forkJoin, of, switchMap } from 'rxjs';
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
import type { LostRequest } from './requests-to-resell';
import { requestsToResell } from './requests-to-resell';
import { SsrService } from './ssr-service';

/**
 * Throws instead of returning undefined, so a key that doesn't match ends the resell stream with
 * an error before any service is added.
 */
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
        // Read once the token has arrived, so it reflects the booking at the time of sending. The
        // keys are those of booked services, not of offers.
        const paid = getSsrs(this.store.snapshot().booking, { journeyKeys: [journeyKey], ssrCodes });
        return this.ssrService.vexaRemoveSsrsGraph({ dotrezToken, ssrKeys: paid.map(({ ssrKey }) => ssrKey) });
      }),
    );
  }

  /** Adds the special services of a committed journey to the new one that replaces it. */
  resellSsrsOnJourney(fromJourneyKey: string, toJourneyKey: string): Observable<unknown> {
    // Each subscription reads the booking anew, not the one in the store when the method was
    // called.
    return defer(() => {
      const booking = this.store.snapshot().booking!;
      const passengerKeys = getPassengerKeysFromBooking(booking);
      // Emits once, when all three answers are in. If one request fails, nothing is resold. The
      // two availability requests differ only in the mode: the first lists what can be bought, the
      // second what bundles contain.
      return forkJoin([
        this.bookings.getBooking(requestOf(booking)),
        this.ssrService.getSsrAvailability({ passengerKeys }),
        this.ssrService.getSsrAvailability({ passengerKeys, ssrAvailabilityMode: SsrBundleMode.BundledSsrs }),
      ]).pipe(
        switchMap(([committed, offered, bundled]) => {
          // The old journey and the guests' fees come from this booking, but the new journey comes
          // from the store's booking.
          const before = dataOf(committed).booking!;
          const to = journeyOf(booking, toJourneyKey);
          const [offers, included] = [offered, bundled].map((answer) => dataOf(answer).ssrAvailability!);
          const { keys, lost } = requestsToResell(before, journeyOf(before, fromJourneyKey), to, offers!, included!);
          // Shown before the services are added, so the traveller learns of the lost ones even if
          // that request fails.
          if (lost.length) this.tellOfLost(booking, lost, to);
          return keys.length ? this.ssrService.addSsrs(keys) : of(null);
        }),
      );
    });
  }

  /** Stays until the booking no longer has the new flight, because the traveller has chosen another one or given up the change. */
  private tellOfLost({ passengers }: Booking, lost: readonly LostRequest[], { journeyKey, designator }: Journey) {
    const nameOf = (key: string) => passengers.find(({ value }) => value.passengerKey === key)?.value.name?.first ?? '';
    // Names each service once with its guests. Two lost pets of Ann and Bo become "Pet in Cabin
    // for Ann and Bo", and a guest who loses two checked bags is listed once.
    const services = [...new Set(lost.map(({ name }) => name))].map((service) => {
      const guests = lost.filter(({ name }) => name === service).map(({ passengerKey }) => nameOf(passengerKey));
      return `${service} for ${new Intl.ListFormat('en-US').format(new Set(guests))}`;
    });
    const text = `Not available online for the new flight to ${designator.destination}: ${services.join('; ')}. Please contact Guest Support before you change your flight.`;
    const message = this.notifications.showSticky(text, { type: NotificationType.Error });
    // A null booking also counts as one without the flight. Waiting for the promise lets the
    // dismissal work even if the toast is not up yet.
    this.store.bookingNullable$
      .pipe(first((booking) => !booking?.journeys.some((journey) => journey.journeyKey === journeyKey)))
      .subscribe(() => void message.then((toast) => this.notifications.dismiss(toast)));
  }
}
