import { TestBed } from '@angular/core/testing';
import type { ActivatedRouteSnapshot, RouterStateSnapshot, UrlTree } from '@angular/router';
import { provideRouter, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { firstValueFrom, isObservable, of } from 'rxjs';
import type { CheckInTrip } from '../flow/check-in-trip';
import { CheckInTripInHand } from '../flow/check-in-trip';
import { BoardingPassCacheService } from '../saved-passes/boarding-pass-cache-service';
import { boardingPassesLeaveGuard } from './boarding-passes-leave-guard';

const KIM = { recordLocator: 'ABC123', lastName: 'Kim' };
const SAVED = {
  boardingPasses: { recordLocator: 'SAVEDX', boardingPasses: [] },
  flightStatusResult: { journey: { journeyKey: 'out' } },
  passengers: [{ value: { name: { last: 'Sato' } } }],
};

async function leave(url: string, trip: CheckInTrip | null, saved: object | null) {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: CheckInTripInHand, useValue: { trip } },
      { provide: BoardingPassCacheService, useValue: { getCachedBoardingPass: () => of(saved) } },
    ],
  });
  const [route, state] = [{} as ActivatedRouteSnapshot, { url } as RouterStateSnapshot];
  const answer = TestBed.runInInjectionContext(() => boardingPassesLeaveGuard(null, route, state, state));
  const way = isObservable(answer) ? await firstValueFrom(answer as Observable<boolean | UrlTree>) : answer;
  return typeof way === 'boolean' ? way : TestBed.inject(Router).serializeUrl(way as UrlTree);
}

it.each<[string, string, CheckInTrip | null, object | null, boolean | string]>([
  [
    'back from the trip’s check-in to the trip',
    'guest-info',
    { ...KIM, flowOrigin: 'my-trips' },
    SAVED,
    '/tabs/my-trips/trip/ABC123?lastName=Kim',
  ],
  ['back from home’s check-in to home', 'bags', { ...KIM, flowOrigin: 'next-trip' }, SAVED, '/tabs/home'],
  ['back from the search’s check-in to the search', 'bags', { ...KIM, flowOrigin: 'check-in-search' }, SAVED, '/tabs/check-in/search'],
  ['to the search', 'search', { ...KIM, flowOrigin: 'my-trips' }, SAVED, true],
  ['to the counter’s page with a saved pass', 'unverified-travel-docs?lastName=Kim', { ...KIM, flowOrigin: 'my-trips' }, SAVED, true],
  ['to the counter’s page without one', 'unverified-travel-docs?lastName=Kim', null, null, true],
  ['on where nothing tells whose check-in it was', 'guest-info', null, null, true],
])('leads %s', async (_, page, trip, saved, way) => {
  expect(await leave(`/tabs/check-in/${page}`, trip, saved)).toBe(way);
});
