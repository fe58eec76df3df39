import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, map, of, retry, switchMap, tap, throwIfEmpty } from 'rxjs';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { newsOf, TRIP_CHANGED } from '../../core/booking/news-of';
import type { Booking } from '../../core/model/booking/booking';
import { isBundleUpgrade } from '../../core/model/booking/bundles';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import type { StationInformationMap } from '../../core/model/resources';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { BenefitsService } from '../../loyalty/benefits-service';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import { TripOrder } from '../../travel-commerce/cars/trip-order';
import type { KnownTrip } from '../trip/trip-reader';
import { TripReader } from '../trip/trip-reader';
import type { TravelWaiver } from './matching-waiver';
import type { OriginalPrice } from './original-prices';
import { calculateOriginalBookingInfo } from './original-prices';
import { TravelWaiverApiService } from './travel-waiver-api-service';

/** The committed booking whose flights are being changed. */
export interface AdjustedTrip extends KnownTrip {
  stationInformation: StationInformationMap;
}

/** Whether guests may choose another flight for nothing, after a cancellation or a long delay. */
export const isFreeToChange = ({ selfServableInfo }: AdjustedTrip) =>
  selfServableInfo.selfServableChoices.includes(SelfServableChoice.FARE_OVERRIDE);

/** Reads everything that a flight change needs to start, and puts the booking into the session. */
@Injectable({ providedIn: 'root' })
export class ChangeableTrips {
  private readonly bookings = inject(BookingDataService);
  private readonly resets = inject(BookingResetService);
  private readonly reader = inject(TripReader);
  private readonly stations = inject(StationDataAccessService);
  private readonly benefits = inject(BenefitsService);
  private readonly waivers = inject(TravelWaiverApiService);
  private readonly cars = inject(CarCancelService);
  private readonly orders = inject(TripOrder);

  read(request: BookingRequest): Observable<AdjustedTrip> {
    return this.bookings
      .readCommitted(request)
      .pipe(
        switchMap((booking) =>
          forkJoin([this.reader.addStatus(booking, true), this.stations.getBookingStationInformation(booking, false)]).pipe(
            map(([trip, stationInformation]) => ({ ...trip, stationInformation })),
          ),
        ),
      );
  }

  /** What has happened to the trip since `before` was read, if the prices depend on it. */
  readNews(request: BookingRequest, before: AdjustedTrip): Observable<string> {
    return this.read(request).pipe(
      map((now) => newsOf(before.booking, now.booking) || (isFreeToChange(before) === isFreeToChange(now) ? '' : TRIP_CHANGED)),
    );
  }

  /** Asks twice. Null if the airline doesn't say whether there are any, which must not keep travellers from changing their flight. */
  readWaivers(bookingKey: string): Observable<TravelWaiver[] | null> {
    return this.waivers.getAvailableTravelWaivers(bookingKey).pipe(
      retry(1),
      catchError(() => of(null)),
    );
  }

  readOriginalPrices({ booking }: AdjustedTrip): Observable<OriginalPrice[]> {
    const { recordLocator, journeys, passengers } = booking;
    const isUpgraded = journeys.some(({ segments }) => isBundleUpgrade(segments[0]?.passengerSegment[0]?.value.bundleCode));
    if (!isUpgraded) return of(calculateOriginalBookingInfo(booking, null));
    const [journeyKeys, passengerKeys] = [journeys.map((each) => each.journeyKey), passengers.map(({ value }) => value.passengerKey)];
    return this.benefits
      .appliedBundleUpgrades(recordLocator ?? '', journeyKeys, passengerKeys)
      .pipe(map((upgrades) => calculateOriginalBookingInfo(booking, upgrades)));
  }

  /** Restores the committed booking in the session, without anything that was sold there. */
  takeUp(request: BookingRequest): Observable<unknown> {
    return this.resets.resetBooking().pipe(
      tap(({ data }) => {
        if (!data?.bookingReset) throw new Error('The session was not reset.');
      }),
      switchMap(() => this.bookings.retrieveBooking(request)),
      map(wholeBookingOf),
      switchMap((booking) => this.giveUpCar(booking)),
    );
  }

  /**
   * Cancels the trip's car if the traveller was told that it goes with the flights. Reads the order first, from which the following pages
   * know which car it was.
   */
  private giveUpCar(booking: Booking): Observable<unknown> {
    if (!this.cars.goesWithFlights(booking)) return of(null);
    return this.orders.read(booking).pipe(
      catchError(() => of(null)),
      switchMap(() => this.cars.cancelExistingCarRental(booking).pipe(throwIfEmpty())),
    );
  }
}
