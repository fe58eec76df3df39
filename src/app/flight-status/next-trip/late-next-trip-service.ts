/*
 * Offers the next-trip service's methods before its script has arrived. Calls go through `use`,
 * which runs them at once if `serviceSubject` holds the service and otherwise attaches them to the
 * shared promise in `arriving`, where they run in the order they were attached. The displayed
 * data, the age and the journey key are read through the subject and stay empty or 0 until then.
 */
import { computed, inject, Injectable, Injector } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { BehaviorSubject, defer, EMPTY, filter, merge, switchMap, take } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { lazily } from '../../platform/loading/lazily';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { NextTripService } from './next-trip-service';

type Trip = Pick<Booking, 'journeys'> | null;

/** Stands in for `MobileNextTripService` on the first screen until that has loaded, and then passes all earlier calls on to it. */
@Injectable({ providedIn: 'root' })
export class LateNextTripService extends NextTripService {
  /**
   * Kept for later, because `inject` no longer works after the `await` in `fetch`.
   */
  private readonly injector = inject(Injector);
  private readonly errors = inject(ErrorService);
  private readonly serviceSubject = new BehaviorSubject<NextTripService | undefined>(undefined);
  /**
   * The same service as a signal, so that `minutesAgo` is computed anew when the service arrives.
   */
  private readonly service = toSignal(this.serviceSubject);
  /**
   * Set while loading and after a success, so that concurrent calls share one load; cleared after
   * a failure.
   */
  private arriving?: Promise<NextTripService>;

  /**
   * `EMPTY` ends only the inner stream, so subscribers from before the load stay subscribed and
   * get the data later.
   */
  readonly nextTripDisplayData$ = this.serviceSubject.pipe(switchMap((service) => service?.nextTripDisplayData$ ?? EMPTY));
  readonly minutesAgo = computed(() => this.service()?.minutesAgo() ?? 0);

  /**
   * The first sign-in or stored trip starts the load, whichever comes first. The call passed to
   * `use` does nothing; it goes that way so that a failed load is reported.
   */
  constructor() {
    super();
    // A traveller who isn't signed in has no next trip, and loads nothing for it.
    merge(inject(StoreService).authenticated$, inject(StorageService).getItem(AppStorageKey.NextTripCache))
      .pipe(filter(Boolean), take(1), takeUntilDestroyed())
      .subscribe(() => this.use(() => undefined));
  }

  get nextTripJourneyKey() {
    return this.serviceSubject.value?.nextTripJourneyKey;
  }

  /**
   * `done` is handed over twice, for two separate outcomes: the service gets it after a successful
   * load, and `use` calls it after a failed one.
   */
  findNextTrip(done?: () => void) {
    this.use((service) => service.findNextTrip(done), done);
  }

  refreshNextTripData(done?: () => void) {
    this.use((service) => service.refreshNextTripData(done), done);
  }

  deleteCachedNextTrip(done?: () => void) {
    this.use((service) => service.deleteCachedNextTrip(done), done);
  }

  override followChange(before: Trip, after: Trip) {
    this.use((service) => service.followChange(before, after));
  }

  safeStartBackgroundRefresh() {
    this.use((service) => service.safeStartBackgroundRefresh());
  }

  safeStopBackgroundRefresh() {
    this.use((service) => service.safeStopBackgroundRefresh());
  }

  /**
   * Loads on subscription, not on the call. A failed load goes to the subscriber as an error and
   * isn't reported here.
   */
  getNextTripFlightStatusResults(): Observable<FlightStatusResult[]> {
    return defer(() => this.load()).pipe(switchMap((service) => service.getNextTripFlightStatusResults()));
  }

  /** Calls `givenUp` if the script can't be loaded, so that nothing keeps waiting. The next call tries again. */
  private use(call: (service: NextTripService) => void, givenUp?: () => void) {
    const service = this.serviceSubject.value;
    if (service) return call(service);
    // The handler is the second argument of `then`, so an error thrown by `call` itself isn't
    // taken for a failed load.
    this.load().then(call, (failure: unknown) => {
      this.errors.processError(failure);
      givenUp?.();
    });
  }

  private load() {
    this.arriving ??= this.fetch();
    return this.arriving;
  }

  private async fetch() {
    try {
      const { MobileNextTripService } = await lazily(() => import('./mobile-next-trip-service'));
      const service = this.injector.get(MobileNextTripService);
      // Comes before the promise resolves, so the displayed data is connected by the time the
      // waiting calls run.
      this.serviceSubject.next(service);
      return service;
    } catch (failure) {
      // Without this, later calls would get the same rejected promise and never try again.
      this.arriving = undefined;
      throw failure;
    }
  }
}
