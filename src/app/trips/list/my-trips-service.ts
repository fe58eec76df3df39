import { inject, Injectable } from '@angular/core';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, map, of, switchMap, take, throwError, timeout } from 'rxjs';
import { dataOf, failureOf } from '../../core/api/failure';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import type { TripSummary } from '../../core/booking/my-trips-documents';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import type { Station } from '../../core/model/resources';
import { airlineNow } from '../../core/model/time/airline-now';
import { DAY } from '../../core/model/time/time-lengths';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import type { OpenCase } from '../changed-flight/changed-trips-notice';
import { DayThreshold } from '../trip/trip-reader';
import type { TripLists } from './transform-trips';
import { markChangedFlights, transformTrips } from './transform-trips';

/** How long, in milliseconds, the list waits for the names of the cities. */
const CITIES_LIMIT = 5000;

/** A member's trips, and the flight changes to decide about. */
export interface LoadedTrips extends TripLists {
  openCases: readonly OpenCase[];
}

/** Reads a member's trips. Keeps no state. */
@Injectable({ providedIn: 'root' })
export class MyTripsService {
  private readonly api = inject(MyTripsApiService);
  private readonly cases = inject(SelfServeApiService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  /** Failures reach the caller, because an empty list would mean that there are no trips. */
  tavroTrips(): Observable<LoadedTrips> {
    return forkJoin([this.knownStations(), this.readTrips()]).pipe(
      map(([stations, { upcoming, past, openCases }]) => ({
        upcomingTrips: transformTrips(stations, upcoming),
        pastTrips: transformTrips(stations, past),
        openCases,
      })),
    );
  }

  private readTrips(): Observable<{ upcoming: TripSummary[]; past: TripSummary[]; openCases: OpenCase[] }> {
    return this.api.getTavroTrips().pipe(
      switchMap((reply) => {
        const { tavroTrips } = dataOf(reply);
        if (!tavroTrips || reply.errors) return throwError(() => failureOf(reply.errors?.[0] ?? { message: 'The answer holds no trips.' }));
        const [upcoming, past] = [tavroTrips.upcomingTrips ?? [], tavroTrips.pastTrips ?? []];
        return this.readCases([...upcoming, ...past]).pipe(
          map((cases) => ({
            upcoming: markChangedFlights(upcoming, cases),
            past: markChangedFlights(past, cases),
            openCases: openCasesOf([...upcoming, ...past], cases),
          })),
        );
      }),
    );
  }

  /** Reads the flight changes of upcoming and recent trips. If this fails, the trips are shown without them. */
  private readCases(trips: readonly TripSummary[]): Observable<ReadonlyMap<string, SelfServableInfo>> {
    const keys = trips.filter(({ endDate }) => isRecent(endDate)).map(({ bookingKey }) => bookingKey ?? '');
    return this.cases.getBookingSelfServableInfo(keys).pipe(
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return of(new Map<string, SelfServableInfo>());
      }),
    );
  }

  private knownStations(): Observable<readonly Station[]> {
    return this.store.primaryResources$.pipe(
      take(1),
      map(({ stations }) => stations.values),
      timeout({ first: CITIES_LIMIT, with: () => of([]) }),
    );
  }
}

/** Without a valid end date, a trip doesn't count as recent. */
const isRecent = (endDate: string | null | undefined) => !!endDate && dayjs(endDate).valueOf() > airlineNow() - DayThreshold.EIGHT * DAY;

const openCasesOf = (trips: readonly TripSummary[], cases: ReadonlyMap<string, SelfServableInfo>): OpenCase[] =>
  trips.flatMap(({ bookingKey, recordLocator, lastName }) => {
    const info = cases.get(bookingKey ?? '');
    if (!info?.selfServableReason) return [];
    return { bookingKey: bookingKey ?? '', request: { recordLocator: recordLocator ?? '', lastName: lastName ?? '' }, info };
  });
