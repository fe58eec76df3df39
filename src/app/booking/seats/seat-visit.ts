import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, combineLatest, filter, forkJoin, map, of, switchMap, take } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { dataOf } from '../../core/api/failure';
import { BookingDataService, requestOf } from '../../core/booking/booking-data-service';
import { OptimisticNavService } from '../../core/booking/optimistic-nav-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { StatusService } from '../../core/flight-status/status-service';
import { tickedCompanions } from '../../core/guests/ticked-companions';
import type { Profile } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { flowOf, isUnpaid, journeyToEdit } from '../../core/navigation/flow';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import { SsrService } from '../../core/requests/ssr-service';
import type { SeatMapWithFees } from '../../core/seats/seat-map';
import type { SeatSsrOffer } from '../../core/seats/seat-selection';
import { SeatService } from '../../core/seats/seat-service';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { FullPageLoaderService } from '../../platform/loading/full-page-loader-service';
import { getPageGuests } from '../bags/page-guests';
import type { FlightSeats, SeatedTrip } from './flight-seats';
import { buildFlights } from './flight-seats';

/** The parameters in the address. */
export interface SeatQuery {
  /** The guest who chooses first, as long as no seat has changed. */
  passengerKey?: string;
  /** The flight on which the guests choose first. */
  segmentKey?: string;
  /** These three only count if they are exactly "true". */
  needsBags?: string;
  moveTrip?: string;
  showExitRowMessage?: string;
}

/** Everything that is loaded before the guests can choose seats. */
export interface SeatVisit extends SeatedTrip {
  url: string;
  query: SeatQuery;
  flights: readonly FlightSeats[];
  passengers: readonly Passenger[];
  firstClassSsrs: readonly SeatSsrOffer[];
  premiumEconomySsrs: readonly SeatSsrOffer[];
}

const queryOf = (url: string) => Object.fromEntries(new URLSearchParams(url.split('#')[0]!.split('?')[1])) as SeatQuery;

/** The offers of the service that a more expensive seat requires, for each guest and flight. */
function findSeatOffers({ segmentSsrs }: SsrAvailability, flights: readonly FlightSeats[], code: string): SeatSsrOffer[] {
  return segmentSsrs.flatMap(({ segmentKey, ssrs }) => {
    const seatMap = flights.find(({ segment }) => segment.segmentKey === segmentKey)?.seatMap;
    if (!seatMap) return [];
    const offers = ssrs.filter(({ ssrCode }) => ssrCode === code).flatMap(({ passengersAvailability }) => passengersAvailability);
    return offers.map(({ value: { passengerKey, ssrKey } }) => ({
      passengerKey,
      ssrKey,
      ssrCode: code,
      seatMapReference: seatMap.seatMap.seatmapReference,
    }));
  });
}

/** Loads everything for a visit to the seats. Nothing is shown until all of it has arrived. */
@Injectable({ providedIn: 'root' })
export class SeatVisits {
  private readonly loader = inject(FullPageLoaderService);
  private readonly saves = inject(OptimisticNavService);
  private readonly trip = inject(TripInHand);
  private readonly session = inject(BookingInitService);
  private readonly seats = inject(SeatService);
  private readonly ssrs = inject(SsrService);
  private readonly bookings = inject(BookingDataService);
  private readonly statuses = inject(StatusService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  /**
   * Emits null if there is no current trip. Doesn't complete, but loads again whenever a travel agency's link has sold another trip on this
   * page.
   */
  read(url: string): Observable<SeatVisit | null> {
    return combineLatest([this.loader.loading$, this.saves.pendingComplete$]).pipe(
      filter(([isSelling]) => !isSelling),
      switchMap(() => this.trip.read()),
      switchMap((booking) => (booking?.journeys.length ? this.readAll(url, booking) : of(null))),
    );
  }

  /** The seat maps, with each seat's price for each guest. */
  readSeatMaps(booking: Booking): Observable<SeatMapWithFees[]> {
    return this.session
      .waitForToken()
      .pipe(switchMap((token) => this.seats.getSeatMapsGraph(token, getPassengerKeysFromBooking(booking)).pipe(take(1))));
  }

  private readAll(url: string, booking: Booking): Observable<SeatVisit> {
    const [flow, query, isStored] = [flowOf(url), queryOf(url), !!booking.recordLocator];
    return forkJoin({
      seatMaps: this.readSeatMaps(booking),
      offers: this.ssrs.getSsrAvailability({ passengerKeys: getPassengerKeysFromBooking(booking) }).pipe(map(dataOf)),
      originalBooking: isStored ? this.readOriginalBooking(booking) : of(null),
      statuses: isStored ? forkJoin(booking.journeys.map((each) => this.statuses.getTripInformationByJourney(each))) : of(null),
      companions: flow === Flows.NewBooking ? of(tickedCompanions()) : of(null),
    }).pipe(
      map(({ seatMaps, offers, companions, ...known }) => {
        const trip: SeatedTrip = { flow, isUnpaid: isUnpaid(url), booking, journeyKey: journeyToEdit(url), ...known };
        const flights = buildFlights(trip, seatMaps);
        const availability = offers.ssrAvailability ?? { journeySsrs: [], segmentSsrs: [] };
        return {
          ...trip,
          url,
          query,
          flights,
          passengers: this.nameGuests(booking, companions),
          firstClassSsrs: findSeatOffers(availability, flights, SsrCode.FirstClassSeat),
          premiumEconomySsrs: findSeatOffers(availability, flights, SsrCode.PremiumEconomySeat),
        };
      }),
    );
  }

  /**
   * The booking as it was paid for. If it can't be loaded, the booking from the start of the session stands in; otherwise all seats would
   * count as new.
   */
  private readOriginalBooking(booking: Booking): Observable<Booking | null> {
    const recordLocator = booking.recordLocator!;
    const { previousBooking } = this.bookings;
    const standIn = previousBooking?.recordLocator === recordLocator ? previousBooking : null;
    return this.bookings.getBooking(requestOf(booking)).pipe(
      map((reply) => dataOf(reply).booking),
      catchError(() => of(null)),
      map((original) => {
        if (!original) this.errors.processError(new Error('Could not get previous booking'));
        return original ?? standIn;
      }),
    );
  }

  /** In a new booking, guests may already have the names of the companions chosen in the search. */
  private nameGuests(booking: Booking, companions: readonly Profile[] | null): Passenger[] {
    const { authenticated, user } = this.store.snapshot();
    return getPageGuests(booking, companions, authenticated ? user?.profile.id : null);
  }
}
