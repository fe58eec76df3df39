import type { Signal } from '@angular/core';
import { inject, Injector } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { catchError, combineLatest, EMPTY, exhaustMap, filter, from, map, startWith, switchMap, takeUntil, tap } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { airlineNow } from '../../core/model/time/airline-now';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { nextTripDepartureIsWithin24Hours } from '../../flight-status/next-trip/departure-windows';
import type { NextTripDisplayData } from '../../flight-status/next-trip/next-trip-data';
import { lazily } from '../../platform/loading/lazily';
import { NetworkService } from '../../platform/network/network-service';

/** The flight, and when and where its guests board. */
const boardingOf = ({ journey, boardingDisplayTimes, departureDisplayGates }: FlightStatusResult) =>
  JSON.stringify([
    // Passes are also found under their flight's former keys, and a flight may get a former time and key again.
    journey.journeyKey,
    Object.values(boardingDisplayTimes).map((boarding) => boarding?.time),
    Object.values(departureDisplayGates).map((departure) => departure?.gate),
  ]);

/**
 * Saves the boarding passes for the next flight on a phone, so that they open at a gate without a signal even if the traveller has checked in
 * elsewhere, and saves them again if the guests board at another time or gate. Tries again when the network or the traveller returns.
 */
export function savePasses(trip: Signal<NextTripDisplayData>) {
  if (!Capacitor.isNativePlatform()) return;
  const [saved, sessions, store, injector, router] = [
    inject(BoardingPassCacheService),
    inject(SessionService),
    inject(StoreService),
    inject(Injector),
    inject(Router),
  ];
  const isOnHome = () => router.url.startsWith(MobileOtherRoutes.Home);
  const opened$ = router.events.pipe(filter((event) => event instanceof NavigationEnd));
  /** The last difference between home and the saved passes after which these were read again. */
  let answered = '';
  combineLatest([
    toObservable(trip),
    inject(NetworkService).networkConnection$,
    store.appIsOpen$.pipe(startWith(true)),
    opened$.pipe(startWith(null)),
  ])
    .pipe(
      // Behind another page, home's trip gets old, and the traveller may be about to book.
      filter(isOnHome),
      // The airline issues passes in the session, where they would take the place of a trip that is being booked.
      filter(([{ hasBoardingPass }, { connected }, isOpen]) => hasBoardingPass && connected && isOpen && !sessions.hasBookingInState),
      filter(([{ statusResult }]) => nextTripDepartureIsWithin24Hours(statusResult, airlineNow())),
      exhaustMap(([{ statusResult, retrieveBookingRequest: request }]) => {
        const { journey } = statusResult;
        return saved.getCachedBoardingPass(journey.journeyKey, request.recordLocator).pipe(
          map((record) => [boardingOf(statusResult), record && boardingOf(record.flightStatusResult)] as const),
          // Home and the passes get the flight's status from different services. If these go on disagreeing, reading again changes nothing.
          filter(([shown, kept]) => shown !== kept && (!kept || shown + kept !== answered)),
          switchMap(([shown, kept]) =>
            from(lazily(() => import('../../check-in/boarding-passes/boarding-pass-load'))).pipe(
              filter(isOnHome),
              // If home shows an older trip, its flight has a new key by now, and is found by its stations and time.
              switchMap(({ BoardingPassLoad }) => injector.get(BoardingPassLoad).read({ ...journey, request }, { givesWay: true })),
              tap(() => (answered = shown + kept)),
            ),
          ),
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
