import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, scan, startWith, Subject, switchMap } from 'rxjs';
import { StoreService } from '../../../core/state/store-service';
import { TcItemsService } from '../../../travel-commerce/api/tc-items-service';
import { findDefaultPrimaryPassenger } from '../../../travel-commerce/cars/car-driver';
import { buildCarAvailabilityRequestFromBooking, canRent, withTimes } from '../../../travel-commerce/cars/car-request';
import type { CarRentalDatesValue } from '../../../travel-commerce/cars/dates/edit-dates-and-guest-form';
import { isWithAgency } from '../../trip/booking-kinds';
import { eachLoad } from '../../trip/each-load';
import { isAnyFlightLost } from '../../trip/lost-flights';
import type { LoadedTrip } from '../../trip/trip-service';
import { ManageTripService } from '../manage-trip-service';
import { OfferCardsService } from '../offers/offer-cards-service';
import type { CarRentalInfo } from './car-rental-info';
import { carRentalInfoAfter, carRentalInfoOf, NO_CARS } from './car-rental-info';

interface CarSearch extends CarRentalInfo {
  /** When the car would be picked up and dropped off, in the location's local time. */
  startDate?: string | null;
  endDate?: string | null;
  isSearching: boolean;
  /** True after the first search, so that missing cars no longer count as loading. */
  hasSearched: boolean;
}

const NOT_SEARCHED: CarSearch = { ...NO_CARS, isSearching: false, hasSearched: false };

/**
 * The rental cars for a booked trip that doesn't have one yet. Each load of the trip starts a new search, and so do other dates. The older
 * search is cancelled.
 */
@Injectable()
export class CarRentalOffers {
  private readonly manage = inject(ManageTripService);
  private readonly offers = inject(OfferCardsService);
  private readonly items = inject(TcItemsService);
  private readonly store = inject(StoreService);

  private readonly otherDates = new Subject<CarRentalDatesValue>();
  private readonly search = toSignal(
    eachLoad(this.manage.trip).pipe(switchMap((trip) => (trip && !trip.offlineView ? this.searchFor(trip) : of(NOT_SEARCHED)))),
    { initialValue: NOT_SEARCHED },
  );

  readonly tcAvailability = computed(() => this.search().availableCars);
  readonly carSavingsPrices = computed(() => this.search().carDiscounts);
  readonly carRentalStartDate = computed(() => this.search().startDate);
  readonly carRentalEndDate = computed(() => this.search().endDate);
  readonly carRentalsLoading = computed(() => this.search().isSearching);
  /** If there are no cars, or the search has failed, the traveller can try other dates. */
  readonly showCarAvailabilityFinder = computed(() => this.search().hasSearched && !this.tcAvailability().length);
  /** A car can only be added while all flights can still be changed. */
  readonly canRentACar = computed(() => {
    const trip = this.manage.trip();
    return !!trip && this.search().carRentalsSupported && trip.canEditJourneyFlags.every(Boolean) && !isAnyFlightLost(trip);
  });

  /** Whether the trip's page has a tab for its car, or for the cars that it could have. */
  isTabShown(isAskedFor: boolean) {
    const trip = this.manage.trip();
    if (!trip || trip.activeCarOnBooking) return !!trip;
    return !trip.offlineView && !trip.firstJourneyHasFlown && !isWithAgency(trip) && (isAskedFor || this.canRentACar());
  }

  changeCarRentalSearch(dates: CarRentalDatesValue) {
    this.otherDates.next(dates);
  }

  private searchFor(trip: LoadedTrip): Observable<CarSearch> {
    const { booking, activeCarOnBooking } = trip;
    const isOffered = this.offers.promotionJourney()?.journeyIndex === 0 && !!findDefaultPrimaryPassenger(booking) && !activeCarOnBooking;
    return this.otherDates.pipe(
      startWith(null),
      switchMap((dates): Observable<Partial<CarSearch>> => {
        if (!dates && !isOffered) return of({ hasSearched: true });
        return this.getCarRentalInfo(trip, dates).pipe(
          map((info) => ({ ...info, isSearching: false, hasSearched: true })),
          startWith({ isSearching: true }),
        );
      }),
      scan((search, news) => ({ ...search, ...news }), NOT_SEARCHED),
    );
  }

  /** Never fails, because the trip can be shown without cars. */
  private getCarRentalInfo(
    { booking, flightStatusResults }: LoadedTrip,
    dates: CarRentalDatesValue | null,
  ): Observable<Partial<CarSearch>> {
    return defer(() => {
      if (!canRent(booking)) return of(NO_CARS);
      const usual = buildCarAvailabilityRequestFromBooking(booking, flightStatusResults[0], this.store.snapshot().user);
      const request = dates ? withTimes(usual, dates.pickupDateTime, dates.dropOffDateTime) : usual;
      const [pickUp, dropOff] = request.requestList[0].locationAvailabilityList;
      return this.items.fetchAvailability(request).pipe(
        map(({ data }) => carRentalInfoOf(data)),
        catchError((failure: unknown) => of(carRentalInfoAfter(failure))),
        map((info) => ({ ...info, startDate: pickUp?.usageDate, endDate: dropOff?.usageDate })),
      );
    });
  }
}
