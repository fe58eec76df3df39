import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { filter, forkJoin, map, merge, of, Subject, switchMap, takeUntil } from 'rxjs';
import type { TripBefore } from '../../core/booking/after-change';
import type { Booking, Journey, TravelDocument } from '../../core/model/booking/booking';
import { futureBookingFilter } from '../../core/model/booking/booking-filters';
import { getSegmentKeysFromBooking } from '../../core/model/booking/booking-keys';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { HotelBookingDetails } from '../../core/model/hotels/hotel-record';
import type { StationInformationMap } from '../../core/model/resources';
import { StoreService } from '../../core/state/store-service';
import { OfflineCacheService } from '../../platform/storage/offline-cache-service';
import { MyTripsCacheKey } from '../../platform/storage/storage-keys';
import { MyTripsCacheKeys } from './my-trips-cache-keys';

const { BookingCacheKey, FlightStatusCacheKey, HotelCacheKey, StationCacheKey } = MyTripsCacheKeys;

/** The data that a trip's page needs. */
export interface TripCopy {
  booking: Booking;
  flightStatusResults: FlightStatusResult[];
  hotelBooking: HotelBookingDetails;
  stationInformation: StationInformationMap;
}

/** Keeps copies of trips on the device, for use without a network. */
@Injectable({ providedIn: 'root' })
export class TripCopies {
  private readonly cache = inject(OfflineCacheService);
  private readonly store = inject(StoreService);
  private readonly forgottenSubject = new Subject<string>();
  /** Emits the code of a trip that has changed. */
  readonly forgotten$ = this.forgottenSubject.asObservable();

  /** Saves the copy under each of the trip's codes. If the hotel could not be read, its older copy is kept. */
  write(codes: readonly string[], { booking, flightStatusResults, stationInformation, hotelBooking }: TripCopy) {
    for (const code of new Set(codes.map((each) => each.toUpperCase()))) {
      this.cache.setItem(BookingCacheKey(code), withoutDocumentNumbers(booking));
      this.cache.setItem(FlightStatusCacheKey(code), flightStatusResults);
      this.cache.setItem(StationCacheKey(code), stationInformation);
      if (!hotelBooking || hotelBooking.itinerary) this.cache.setItem(HotelCacheKey(code), hotelBooking);
    }
  }

  /** Removes a trip whose flights were cancelled or changed. It also goes from the list on the device, which would still show them. */
  remove(codes: readonly string[]) {
    const gone = codes.map((code) => code.toUpperCase());
    for (const code of gone) this.removeCopy(code);
    this.cache
      .getItem<{ recordLocator?: string | null }[]>(MyTripsCacheKey.MyTripsCache)
      .pipe(takeUntil(this.store.onLogOut$))
      .subscribe((list) => {
        const left = list?.filter(({ recordLocator }) => !gone.includes(recordLocator ?? ''));
        if (!left || left.length === list!.length) return;
        // An empty list would say that the member has no trips, but this one may only have other flights.
        if (left.length) this.cache.setItem(MyTripsCacheKey.MyTripsCache, left);
        else this.cache.removeItem(MyTripsCacheKey.MyTripsCache);
      });
  }

  /** Null for a trip that was never opened on this device. */
  read(recordLocator: string): Observable<TripCopy | null> {
    const code = recordLocator.toUpperCase();
    return forkJoin({
      booking: this.cache.getItem<Booking>(BookingCacheKey(code)),
      flightStatusResults: this.cache.getItem<FlightStatusResult[]>(FlightStatusCacheKey(code)),
      hotelBooking: this.cache.getItem<HotelBookingDetails>(HotelCacheKey(code)),
      stationInformation: this.cache.getItem<StationInformationMap>(StationCacheKey(code)),
    }).pipe(
      map(({ booking, flightStatusResults, stationInformation, hotelBooking }) => {
        if (!booking) return null;
        return { booking, flightStatusResults: flightStatusResults ?? [], stationInformation: stationInformation ?? {}, hotelBooking };
      }),
    );
  }

  /** All trips on the device that aren't over. A trip that was found by a partner's code is saved under both codes. */
  readAll(): Observable<TripCopy[]> {
    return this.cache.getAll<Booking>(MyTripsCacheKey.MyTripsBookingPrefix).pipe(
      map((bookings) => [...new Set(bookings.flatMap(({ recordLocator }) => recordLocator ?? []))]),
      switchMap((codes) => (codes.length ? forkJoin(codes.map((code) => this.read(code))) : of([]))),
      map((copies) => copies.filter((copy) => !!copy && futureBookingFilter(copy.booking, copy.flightStatusResults, false)) as TripCopy[]),
    );
  }

  /**
   * Brings the copy up to date with the changed booking, because travellers who have just checked in may lose the network at the airport. If
   * the traveller has changed the flights, the trip is removed until it is loaded again.
   */
  update(recordLocator: string, before: TripBefore, after: Booking) {
    const code = recordLocator.toUpperCase();
    this.forgottenSubject.next(code);
    if (!hasSameFlights(before, after)) return this.remove([code]);
    const changedAgain$ = this.forgotten$.pipe(filter((changed) => changed === code));
    this.read(code)
      .pipe(takeUntil(merge(changedAgain$, this.store.onLogOut$)))
      .subscribe((copy) => {
        if (copy && hasSameFlights(copy.booking, after)) this.write([code], updated(copy, after));
        // The airline has moved a flight, or the copy is missing.
        else this.removeCopy(code);
      });
  }

  /** Removes the copy of a trip that has changed. Showing no flight is better than showing the wrong one. */
  forget(recordLocator: string) {
    const code = recordLocator.toUpperCase();
    this.removeCopy(code);
    this.forgottenSubject.next(code);
  }

  /** Removes all trips and the list of trips from the device when the traveller signs out. */
  forgetAll() {
    this.cache.removeAll(Object.values(MyTripsCacheKey));
  }

  private removeCopy(code: string) {
    for (const keyOf of [BookingCacheKey, FlightStatusCacheKey, HotelCacheKey, StationCacheKey]) this.cache.removeItem(keyOf(code));
  }
}

const hasSameFlights = (before: Pick<Booking, 'journeys'>, after: Booking) =>
  getSegmentKeysFromBooking(before).join() === getSegmentKeysFromBooking(after).join();

/** The flights keep what the trip's page has read about them, such as their status. Only the guests' seats, bags and check-in are new. */
function updated({ booking, flightStatusResults, ...rest }: TripCopy, after: Booking): TripCopy {
  const segments = new Map(after.journeys.flatMap((journey) => journey.segments.map((segment) => [segment.segmentKey, segment])));
  const withGuests = (journey: Journey): Journey => ({
    ...journey,
    segments: journey.segments.map((segment) => ({ ...segment, passengerSegment: segments.get(segment.segmentKey)!.passengerSegment })),
  });
  return {
    ...rest,
    booking: { ...booking, ...after, journeys: booking.journeys.map(withGuests) },
    flightStatusResults: flightStatusResults.map((result) => ({ ...result, journey: withGuests(result.journey) })),
  };
}

const masked = (documents: TravelDocument[] | null | undefined) =>
  documents?.map((document) => (document.number ? { ...document, number: '*' } : document));

/** The app must know offline that a guest has a passport, but not its number. */
function withoutDocumentNumbers(booking: Booking): Booking {
  const passengers = booking.passengers.map((entry) => {
    const { travelDocuments, infant } = entry.value;
    const infantsOwn = infant && { ...infant, travelDocuments: masked(infant.travelDocuments) };
    return { ...entry, value: { ...entry.value, travelDocuments: masked(travelDocuments), infant: infantsOwn } };
  });
  return { ...booking, passengers };
}
