import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, map, of, Subject, switchMap, takeUntil, tap, throwError } from 'rxjs';
import { ContactsService } from '../../core/account/contacts-service';
import { BookingInitService } from '../../core/api/booking-init-service';
import { failureOf } from '../../core/api/failure';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { BookingLookupService } from '../../core/booking/booking-lookup-service';
import type { Profile } from '../../core/model/account';
import type { AddOn } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import type { HotelBookingDetails } from '../../core/model/hotels/hotel-record';
import type { StationInformationMap } from '../../core/model/resources';
import { AddOnType } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { ErrorService } from '../../platform/errors/error-service';
import { findActiveBookingAddOn } from '../../travel-commerce/cars/car-items';
import { ExpediaApiService } from '../../travel-commerce/hotels/expedia-api-service';
import { bookingKinds } from './booking-kinds';
import { journeyPermissions } from './journey-permissions';
import { TripCopies } from './trip-copies';
import type { KnownTrip } from './trip-reader';
import { knownTrip, TripReader, UNREAD_CASES } from './trip-reader';

const NOT_FOUND = 'Booking not found';

/** The trip to open, with the values that the traveller has entered. */
export interface TripRequest extends BookingRequest {
  /** Whether to read the copy on the device. */
  isOffline: boolean;
  /** Whether to read the trip on screen again without the traveller noticing. */
  isRenewal?: boolean;
  /** Whether the traveller has just opened the trip's page. */
  isNewVisit?: boolean;
}

/** The current trip. It is replaced as a whole at the end of each load. All lists are in the order of the journeys. */
export interface LoadedTrip extends KnownTrip, ReturnType<typeof bookingKinds>, ReturnType<typeof journeyPermissions> {
  recordLocator: string;
  /** The code that the traveller has entered. */
  originalPnr: string;
  /** Whether the entered code is another airline's. */
  isExternalPnrBooking: boolean;
  /** The request that reads the booking again. */
  retrieveBookingRequest: BookingRequest;
  offlineView: boolean;
  /** Null if there is none, and without an `itinerary` if the hotel could not be read. */
  hotelBooking: HotelBookingDetails;
  activeCarOnBooking: AddOn | null;
  stationInformation: StationInformationMap;
  savedContacts: readonly Profile[];
}

/** Holds the booked trip that the traveller is looking at, which is read from the airline at every visit. */
@Injectable({ providedIn: 'root' })
export class TripService {
  private readonly lookup = inject(BookingLookupService);
  private readonly token = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);
  private readonly reader = inject(TripReader);
  private readonly contacts = inject(ContactsService);
  private readonly hotels = inject(ExpediaApiService);
  private readonly stations = inject(StationDataAccessService);
  private readonly copies = inject(TripCopies);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  private readonly loaded = signal<LoadedTrip | null>(null);
  readonly trip = this.loaded.asReadonly();
  private readonly superseded = new Subject<void>();
  /** Whether the trip has changed since it was loaded. */
  private isOutdated = false;

  constructor() {
    this.copies.forgotten$.subscribe((code) => {
      if (code === this.loaded()?.recordLocator) this.isOutdated = true;
    });
    this.store.onLogOut$.subscribe(() => {
      this.superseded.next();
      this.loaded.set(null);
    });
  }

  /**
   * Finds the trip and loads everything that its page shows. A newer load cancels the one before, which then ends without a value. If the
   * trip can't be opened, the failure's message gives the reason.
   */
  findBooking(request: TripRequest): Observable<LoadedTrip> {
    return defer(() => {
      this.superseded.next();
      // The same trip stays visible while it is reloaded. A different trip is removed, and so is this one if the request has another last
      // name, or if the traveller comes back after a change: a flight that they have just cancelled must not look booked.
      if (!isAskedFor(this.loaded(), request) || (request.isNewVisit && this.isOutdated)) this.loaded.set(null);
      if (!request.recordLocator || !request.lastName) return throwError(() => failureOf({ message: NOT_FOUND }));
      const trip$ = request.isOffline ? this.readCopy(request) : this.readTrip(request);
      return trip$.pipe(
        map((trip) => (request.isRenewal ? renewed(trip, this.loaded()) : trip)),
        tap((trip) => {
          this.isOutdated = false;
          this.loaded.set(trip);
        }),
        takeUntil(this.superseded),
      );
    });
  }

  /** Whether only children would remain on the booking without this guest. */
  paxDeletionCreatesUnmrBooking(passengerKey: string): boolean {
    const others = (this.loaded()?.booking.passengers ?? []).filter(({ value }) => value.passengerKey !== passengerKey);
    return !others.some(({ value }) => value.passengerTypeCode === PAXTypes.ADT || value.passengerTypeCode === PAXTypes.ADC);
  }

  private readTrip({ recordLocator: originalPnr, lastName }: TripRequest): Observable<LoadedTrip> {
    return this.lookup.lookupBooking(originalPnr, lastName).pipe(
      map((found) => {
        if (found.success) return { recordLocator: found.recordLocator, lastName };
        throw failureOf({ code: found.errorCode, message: found.errorMessage });
      }),
      switchMap((request) =>
        forkJoin({
          request: of(request),
          booking: this.token.waitForToken().pipe(switchMap(() => this.bookings.readCommitted(request))),
          savedContacts: this.readCompanions(),
        }),
      ),
      switchMap(({ request, booking, savedContacts }) => {
        const hotelAndStations$ = this.readHotel(booking.bookingKey ?? '').pipe(
          switchMap((hotelBooking) =>
            this.stations
              .getBookingStationInformation(booking, true, hotelBooking)
              .pipe(map((stationInformation) => ({ hotelBooking, stationInformation }))),
          ),
        );
        return forkJoin([this.reader.addStatus(booking), hotelAndStations$]).pipe(
          map(([known, rest]) => describe(known, { ...rest, request, originalPnr, savedContacts, offlineView: false })),
        );
      }),
      tap((trip) => {
        const codes = [trip.recordLocator, originalPnr];
        // Flights that were cancelled on another device must not look booked without a network.
        if (trip.booking.journeys.length) this.copies.write(codes, trip);
        else this.copies.remove(codes);
      }),
    );
  }

  private readCopy({ recordLocator, lastName }: TripRequest): Observable<LoadedTrip> {
    return this.copies.read(recordLocator).pipe(
      map((copy) => {
        if (!copy) throw failureOf({ message: NOT_FOUND });
        const { booking, flightStatusResults, ...rest } = copy;
        const known = knownTrip(booking, flightStatusResults, UNREAD_CASES);
        const request = { recordLocator: booking.recordLocator ?? recordLocator, lastName };
        return describe(known, { ...rest, request, originalPnr: recordLocator, savedContacts: [], offlineView: true });
      }),
    );
  }

  private readCompanions(): Observable<readonly Profile[]> {
    if (!this.store.snapshot().authenticated) return of([]);
    return this.contacts.getAllSavedContacts().pipe(
      map(({ data }) => data?.savedContacts?.companions ?? []),
      this.orElse<readonly Profile[]>([]),
    );
  }

  private readHotel(bookingKey: string): Observable<HotelBookingDetails> {
    return this.hotels.getBookingDetails(bookingKey).pipe(
      map((hotel) => (!hotel || hotel.itinerary ? hotel : {})),
      this.orElse<HotelBookingDetails>({}),
    );
  }

  /** A failure of another service must not keep travellers from their flight. */
  private orElse<T>(instead: T) {
    return catchError<T, Observable<T>>((failure: unknown) => {
      this.errors.processError(failure);
      return of(instead);
    });
  }
}

const isAskedFor = (trip: LoadedTrip | null, { recordLocator, lastName }: TripRequest) =>
  trip?.originalPnr === recordLocator && trip.retrieveBookingRequest.lastName === lastName;

/** Unless a flight has changed, a renewed trip doesn't count as a new load, so the cars and offers beside it stay. See `eachLoad`. */
function renewed(trip: LoadedTrip, before: LoadedTrip | null): LoadedTrip {
  const isUnchanged = JSON.stringify(trip.flightStatusResults) === JSON.stringify(before?.flightStatusResults);
  return isUnchanged ? { ...trip, flightStatusResults: before!.flightStatusResults } : trip;
}

interface Circumstances extends Pick<LoadedTrip, 'hotelBooking' | 'stationInformation' | 'savedContacts' | 'originalPnr' | 'offlineView'> {
  request: BookingRequest;
}

function describe(known: KnownTrip, { request, ...rest }: Circumstances): LoadedTrip {
  const { booking, flightStatusResults } = known;
  const recordLocator = booking.recordLocator ?? request.recordLocator;
  return {
    ...known,
    ...rest,
    ...bookingKinds(booking),
    ...journeyPermissions(booking, flightStatusResults),
    recordLocator,
    isExternalPnrBooking: recordLocator.toUpperCase() !== rest.originalPnr.toUpperCase(),
    retrieveBookingRequest: request,
    activeCarOnBooking: findActiveBookingAddOn(booking.addOns, AddOnType.Car) ?? null,
  };
}
