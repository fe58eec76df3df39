import { computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { forkJoin, map, of, switchMap, tap } from 'rxjs';
import { paidSince } from '../../booking/success/paid-lines';
import { PurchaseEnd } from '../../booking/success/purchase-end';
import type { CommittedTrip } from '../../core/booking/committed-booking';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { StatusService } from '../../core/flight-status/status-service';
import type { Booking, Journey } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { StationInformationMap } from '../../core/model/resources';
import { AddOnType } from '../../core/model/wire-enums';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { findActiveBookingAddOn } from '../../travel-commerce/cars/car-items';
import { loadEachVisit } from '../../ui/page/load-each-visit';

/**
 * The trip for a page that confirms a change. It has its own copies and is read again at each visit, because the session is released.
 * `takeOver` runs once for each change, while the session still has the booking.
 */
export function confirmedTrip(takeOver: () => void = () => undefined) {
  const committed = inject(CommittedBooking);
  const purchase = inject(PurchaseEnd);
  const stations = inject(StationDataAccessService);
  const statuses = inject(StatusService);
  const store = inject(StoreService);
  const router = inject(Router);
  const openTrip = inject(OPEN_TRIP);

  // Set before the first rendering, so that nothing below the confirmation code moves.
  const shown = signal<CommittedTrip | null>(committed.trip);
  const booking = signal<Booking | null>(null);
  const stationInformation = signal<StationInformationMap>({});
  const flightStatusResults = signal<readonly FlightStatusResult[]>([]);

  const visit = (): Observable<unknown> => {
    const { trip } = committed;
    if (trip?.recordLocator !== shown()?.recordLocator) booking.set(null);
    shown.set(trip);
    if (!trip) return of(null);
    if (trip.isInHand) {
      // Shows the store's data at once, because `windUp` empties the store.
      const inHand = store.snapshot();
      if (inHand.booking?.recordLocator === trip.recordLocator) booking.set(inHand.booking);
      stationInformation.set(inHand.stationInformation ?? {});
      takeOver();
      purchase.windUp(false);
    }
    return committed.read(trip).pipe(
      tap((read) => {
        booking.set(read);
        if (!trip.earlierPayments) return;
        committed.keepPaid(paidSince(trip.earlierPayments, read));
        shown.set(committed.trip);
      }),
      switchMap((read) => {
        const results$ = read.journeys.map((journey) => statuses.getTripInformationByJourney(journey));
        return forkJoin([stations.getBookingStationInformation(read, false), ...results$]);
      }),
      map(([found, ...results]) => {
        stationInformation.set(found);
        flightStatusResults.set(results);
      }),
    );
  };

  const load = loadEachVisit(visit);
  return {
    trip: shown.asReadonly(),
    /** What was paid for the change. Null until that is known. */
    paid: computed(() => shown()?.paid ?? (shown()?.earlierPayments && load.state() === 'loading' ? null : [])),
    booking: booking.asReadonly(),
    stationInformation: stationInformation.asReadonly(),
    /** Undefined until it has been read. */
    statusOf: ({ journeyKey }: Journey) => flightStatusResults().find(({ journey }) => journey.journeyKey === journeyKey),
    car: computed(() => findActiveBookingAddOn(booking()?.addOns, AddOnType.Car)),
    load,
    /** Opens the trip, or the list of trips if there is nothing to confirm. */
    open() {
      const trip = shown();
      void (trip ? openTrip(trip) : router.navigateByUrl(MobileMyTripsRoutes.Base));
    },
  };
}
