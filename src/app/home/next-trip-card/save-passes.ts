import type { Signal } from '@angular/core';
import { inject, Injector } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Capacitor } from '@capacitor/core';
import { catchError, combineLatest, EMPTY, exhaustMap, filter, startWith, switchMap, takeUntil } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { airlineNow } from '../../core/model/time/airline-now';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { nextTripDepartureIsWithin24Hours } from '../../flight-status/next-trip/departure-windows';
import type { NextTripDisplayData } from '../../flight-status/next-trip/next-trip-data';
import { lazily } from '../../platform/loading/lazily';
import { NetworkService } from '../../platform/network/network-service';

/**
 * Saves the boarding passes for the next flight on a phone, so that they open at a gate without a signal even if the traveller has checked in
 * elsewhere. Tries again when the network or the traveller returns.
 */
export function savePasses(trip: Signal<NextTripDisplayData>) {
  if (!Capacitor.isNativePlatform()) return;
  const [saved, sessions, store, injector] = [
    inject(BoardingPassCacheService),
    inject(SessionService),
    inject(StoreService),
    inject(Injector),
  ];
  combineLatest([toObservable(trip), inject(NetworkService).networkConnection$, store.appIsOpen$.pipe(startWith(true))])
    .pipe(
      // The airline issues passes in the session, where they would take the place of a trip that is being booked.
      filter(([{ hasBoardingPass }, { connected }, isOpen]) => hasBoardingPass && connected && isOpen && !sessions.hasBookingInState),
      filter(([{ statusResult }]) => nextTripDepartureIsWithin24Hours(statusResult, airlineNow())),
      exhaustMap(([{ statusResult, retrieveBookingRequest: request }]) => {
        const { journey } = statusResult;
        return saved.getCachedBoardingPass(journey.journeyKey, request.recordLocator).pipe(
          // Passes are also found under their flight's former keys, and a flight may get a former time and key again.
          filter((record) => record?.flightStatusResult.journey.journeyKey !== journey.journeyKey),
          switchMap(() => lazily(() => import('../../check-in/boarding-passes/boarding-pass-load'))),
          // If home shows an older trip, its flight has a new key by now, and is found by its stations and time.
          switchMap(({ BoardingPassLoad }) => injector.get(BoardingPassLoad).read({ ...journey, request }, { givesWay: true })),
          // Otherwise the pass would be saved for the next person who uses the phone.
          takeUntil(store.onLogOut$),
          // The traveller hasn't asked for anything, and failed requests are reported anyway.
          catchError(() => EMPTY),
        );
      }),
      takeUntilDestroyed(),
    )
    .subscribe();
}
