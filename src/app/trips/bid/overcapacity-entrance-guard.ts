import { inject, Injector } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { catchError, EMPTY, filter, firstValueFrom, forkJoin, switchMap, take, takeUntil } from 'rxjs';
import { FeatureFlag } from '../../core/model/feature-flag';
import { CheckInPaths } from '../../core/navigation/paths';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { lazily } from '../../platform/loading/lazily';
import { CHECK_IN_BID_PATHS } from './check-in-guest-info-leave-guard';
import { findFlight, isJourney } from './given-up-flight';
import { OvercapacityDataAccessService } from './overcapacity-data-access-service';

/** A traveller who comes from one of these pages has already been invited. */
const RETURN_PATHS = [...CHECK_IN_BID_PATHS, CheckInPaths.Acknowledge];

/** Checks whether the flight of a check-in is oversold, and if so invites the guests to bid. The page doesn't wait for this. */
export const overcapacityEntranceGuard: CanActivateFn = ({ queryParams }, { url }) => {
  const [router, flags, store] = [inject(Router), inject(FeatureFlagService), inject(StoreService)];
  const [api, injector] = [inject(OvercapacityDataAccessService), inject(Injector)];
  if (!url.includes(CheckInPaths.GuestInfo) || RETURN_PATHS.some((path) => router.url.includes(path))) return true;
  const arrival = firstValueFrom(router.events.pipe(filter((event) => event instanceof NavigationEnd)), { defaultValue: null });
  store.booking$
    .pipe(
      take(1),
      switchMap((booking) => {
        const flight = findFlight(booking, queryParams);
        if (!flight || !flags.isEnabledSync(FeatureFlag.Overcapacity)) return EMPTY;
        const { journeyKey = '', segmentKey } = queryParams as Partial<Record<string, string>>;
        const answer$ = api.shouldRequestBids(journeyKey, isJourney(flight) ? undefined : segmentKey);
        return forkJoin({ flight: [flight], reply: answer$, arrival });
      }),
      filter(({ reply }) => !!reply.data?.shouldRequestBids?.shouldRequestBids || flags.isEnabledSync(FeatureFlag.OvercapacityOverride)),
      // Loaded only for an invitation, because every check-in begins with this guard.
      switchMap(async ({ flight }) => ({ flight, ...(await lazily(() => import('./overcapacity-service'))) })),
      // If any of this fails to load, the check-in continues without an invitation.
      catchError(() => EMPTY),
      // The invitation must not open on another page.
      takeUntil(router.events.pipe(filter((event) => event instanceof NavigationStart))),
    )
    .subscribe(({ flight, OvercapacityService }) => injector.get(OvercapacityService).openEnteranceModal(flight));
  return true;
};
