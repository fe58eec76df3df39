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
    'back to the trip when the check-in began there',
    'guest-info',
    { ...KIM, flowOrigin: 'my-trips' },
    SAVED,
    '/tabs/my-trips/trip/ABC123?lastName=Kim',
  ],
  ['back to home when the check-in began there', 'bags', { ...KIM, flowOrigin: 'next-trip' }, SAVED, '/tabs/home'],
  ['back to the search when the check-in began there', 'bags', { ...KIM, flowOrigin: 'check-in-search' }, SAVED, '/tabs/check-in/search'],
  ['on to the search', 'search', { ...KIM, flowOrigin: 'my-trips' }, SAVED, true],
  ['on to the counter’s page with a saved pass', 'unverified-travel-docs?lastName=Kim', { ...KIM, flowOrigin: 'my-trips' }, SAVED, true],
  ['on to the counter’s page without a saved pass', 'unverified-travel-docs?lastName=Kim', null, null, true],
  ['on when nothing shows whose check-in it was', 'guest-info', null, null, true],
])('takes the traveller %s', async (_, page, trip, saved, way) => {
  expect(await leave(`/tabs/check-in/${page}`, trip, saved)).toBe(way);
});
