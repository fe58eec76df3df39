import { computed, inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, ignoreElements, map, NEVER, of, switchMap, tap, throwError, throwIfEmpty } from 'rxjs';
import { failureOf } from '../../core/api/failure';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingDataService, requestOf, wholeBookingOf } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { BookingService } from '../../core/booking/booking-service';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import { TripInHand } from '../../core/booking/trip-in-hand';
import type { Booking } from '../../core/model/booking/booking';
import { onceNoCommitRuns } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import { hasOpenChoices, mayBeFree } from '../trip/lost-flights';
import type { KnownTrip } from '../trip/trip-reader';
import { TripReader } from '../trip/trip-reader';
import type { SelectableFlight } from './flight-selection';
import { isNoFlexJourney, selectFlight } from './flight-selection';

/** Removes flights from the trip in hand and restores them. Nothing is final before a commit. */
@Injectable({ providedIn: 'root' })
export class CancelService {
  private readonly trips = inject(TripInHand);
  private readonly reader = inject(TripReader);
  private readonly journeys = inject(BookingService);
  private readonly bookings = inject(BookingDataService);
  private readonly resets = inject(BookingResetService);
  private readonly cars = inject(CarCancelService);
  private readonly outdated = inject(OutdatedTrip);
  private readonly message = failureMessage();
  private readonly store = inject(StoreService);

  private readonly tripCell = signal<KnownTrip | null>(null);
  readonly trip = this.tripCell.asReadonly();
  private readonly flightsCell = signal<readonly SelectableFlight[]>([]);
  /** In the order of the trip's journeys. */
  readonly flights = this.flightsCell.asReadonly();
  /** The keys of the flights that were selected before the traveller came back from the summary. */
  private chosen: readonly string[] = [];
  readonly numberOfSelectedFlights = computed(() => this.flights().filter(({ isSelected }) => isSelected).length);

  /** The trip whose flights couldn't be restored yet. Until then, the session may have it without them. */
  private incomplete: BookingRequest | null = null;

  /** Reads the trip in hand. At first, the flight with the `journeyKey` is selected, or else all that can still be cancelled. */
  initializeService(journeyKey?: string): Observable<KnownTrip> {
    const { recordLocator } = this.store.snapshot().booking ?? {};
    if (recordLocator && recordLocator !== this.incomplete?.recordLocator) this.incomplete = null;
    const whole$ = this.incomplete ? this.resetAndRetrieveBooking() : of(true);
    return whole$.pipe(
      switchMap(() => this.trips.read()),
      switchMap((booking) => {
        if (!booking?.journeys.length) throw failureOf({ message: 'There is no trip to cancel.' });
        return this.reader.addStatus(booking);
      }),
      switchMap((trip) => (hasOpenChoices(trip) ? this.leadToChoices(trip) : of(trip))),
      tap((trip) => {
        const { journeys } = trip.booking;
        const named = journeyKey ? [journeyKey] : journeys.map((journey) => journey.journeyKey);
        const wanted = this.chosen.length ? this.chosen : named;
        this.chosen = [];
        this.tripCell.set(trip);
        this.flightsCell.set(
          journeys.map((journey, i) => {
            const isAdjustable = !!trip.flags.journeyAdjustableFlags[i] && !mayBeFree(trip, i);
            return { isNoFlex: isNoFlexJourney(journey), isAdjustable, isSelected: isAdjustable && wanted.includes(journey.journeyKey) };
          }),
        );
      }),
    );
  }

  /** Call it when the traveller begins another cancellation, because then only the flight that was pressed last counts. */
  forgetSelection() {
    this.chosen = [];
    this.flightsCell.set([]);
  }

  selectJourney(index: number) {
    const flights = selectFlight(this.flights(), index);
    this.message.close();
    if (typeof flights !== 'string') this.flightsCell.set(flights);
    else this.message.tell(flights);
  }

  /** Removes the selected flights from the session, and emits the remaining booking. After a failure, all flights are restored. */
  cancelJourneys(): Observable<Booking> {
    return defer(() => {
      if (this.store.commitUnderWay.value) return onceNoCommitRuns(this.store).pipe(ignoreElements());
      const { booking, flags } = this.trip()!;
      const keepsOthers = this.flights().some(({ isSelected }, i) => flags.journeyAdjustableFlags[i] && !isSelected);
      return this.journeys.cancelJourneys(this.selectedKeys(), keepsOthers, booking).pipe(
        map(wholeBookingOf),
        // Some flights may have been removed before the failure, and can't be removed twice.
        catchError((failure: unknown) =>
          this.resetAndRetrieveBooking().pipe(
            catchError(() => of(null)),
            switchMap(() => throwError(() => failure)),
          ),
        ),
      );
    });
  }

  /**
   * Restores flights that were removed but not committed. The trip's car stays cancelled, because the traveller was told that it goes with
   * the flights.
   */
  resetAndRetrieveBooking(): Observable<true> {
    return defer(() => {
      const { booking } = this.store.snapshot();
      if (booking?.recordLocator) this.incomplete = requestOf(booking);
      const { incomplete } = this;
      if (!incomplete) return throwError(() => failureOf({ message: 'There is no trip to restore.' }));
      return this.resets.resetBooking().pipe(
        switchMap(({ data }) => {
          if (!data?.bookingReset) throw failureOf({ message: 'The session was not reset.' });
          return this.bookings.retrieveBooking(incomplete);
        }),
        map(wholeBookingOf),
        tap(() => (this.incomplete = null)),
        switchMap((booking) => this.cars.cancelExistingCarRental(booking).pipe(throwIfEmpty())),
        map((): true => {
          this.chosen = this.selectedKeys();
          return true;
        }),
      );
    });
  }

  /** The airline has made its offer since the trip's page was loaded. Cancelling as usual would give it up. */
  private leadToChoices(trip: KnownTrip): Observable<never> {
    return defer(() => this.outdated.showNews(TRIP_CHANGED, requestOf(trip.booking))).pipe(
      switchMap((hasLeft) =>
        hasLeft ? NEVER : throwError(() => failureOf({ message: 'The airline offers a refund or another flight.' })),
      ),
    );
  }

  private selectedKeys() {
    return (this.trip()?.booking.journeys ?? []).filter((_, i) => this.flights()[i]?.isSelected).map(({ journeyKey }) => journeyKey);
  }
}
