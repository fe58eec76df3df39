import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { BehaviorSubject, EMPTY, firstValueFrom } from 'rxjs';
import { aBooking, aJourney } from '../../../testing/bookings';
import { BoardingPassLoad } from '../../check-in/boarding-passes/boarding-pass-load';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { NOTHING_OPEN } from '../../core/booking/self-service/self-servable-info';
import { SessionService } from '../../core/session/session-service';
import type { NextTripDisplayData } from '../../flight-status/next-trip/next-trip-data';
import { nextTripData } from '../../flight-status/next-trip/next-trip-data';
import { NetworkService } from '../../platform/network/network-service';
import { savePasses } from './save-passes';

// The flight leaves at 16:00 UTC.
const booking = aBooking({ recordLocator: 'CHECKN', journeys: [aJourney()], guests: [{ name: { first: 'Noah', last: 'Bennett' } }] });

/** Saves the trip's passes once for each key that its flight has had. */
async function saveUnder(keys: readonly string[], { statusResult }: NextTripDisplayData) {
  const cache = TestBed.inject(BoardingPassCacheService);
  const boardingPasses = { recordLocator: 'CHECKN', boardingPasses: [{ passenger: {}, segments: [] }] };
  for (const journeyKey of keys) {
    const flightStatusResult = { ...statusResult, journey: { ...statusResult.journey, journeyKey } };
    const { passengers } = booking;
    cache.cacheBoardingPasses({ boardingPasses, flightStatusResult, passengers, comments: [] }, [flightStatusResult.journey]);
  }
  await vi.waitFor(() => expect(cache.cachedBoardingPassJourneyKeys()).toEqual(keys.slice(-1)));
}

afterEach(() => vi.restoreAllMocks());

it.each<
  [string, number, { now?: string; isPhone?: boolean; savedUnder?: string[]; hasBookingInState?: boolean; hasBoardingPass?: boolean }]
>([
  ['saves the passes for the next flight once there is a network', 1, {}],
  ['saves nothing more than a day before the flight', 0, { now: '2024-04-30T15:00Z' }],
  ['saves nothing before everybody is checked in', 0, { hasBoardingPass: false }],
  ['saves nothing if the passes are there', 0, { savedUnder: ['journey'] }],
  ['saves the passes again if the flight had another time and now has its former one again', 1, { savedUnder: ['journey', 'later'] }],
  ['saves nothing in a browser, which other people may use', 0, { isPhone: false }],
  ['saves nothing while the session has a trip that is being booked', 0, { hasBookingInState: true }],
])('%s', async (_, times, { now = '2024-05-01T12:00Z', isPhone = true, savedUnder = [], hasBookingInState, hasBoardingPass = true }) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) });
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isPhone);
  const networkConnection$ = new BehaviorSubject({ connected: false });
  const read = vi.fn(() => EMPTY);
  TestBed.configureTestingModule({
    providers: [
      { provide: NetworkService, useValue: { networkConnection$ } },
      { provide: BoardingPassLoad, useValue: { read } },
      { provide: SessionService, useValue: { hasBookingInState } },
    ],
  });
  const trip: NextTripDisplayData = { ...nextTripData(booking, NOTHING_OPEN, {}, Date.now())!, hasBoardingPass };
  await saveUnder(savedUnder, trip);
  TestBed.runInInjectionContext(() => savePasses(signal(trip)));
  TestBed.tick();
  networkConnection$.next({ connected: true });
  // Waits as long as the saved passes and the script would take to load.
  await firstValueFrom(TestBed.inject(BoardingPassCacheService).getCachedBoardingPass());
  await import('../../check-in/boarding-passes/boarding-pass-load');
  await new Promise((resolve) => setTimeout(resolve));
  expect(read.mock.calls).toEqual(
    Array(times).fill([{ ...trip.statusResult.journey, request: { recordLocator: 'CHECKN', lastName: 'Bennett' } }, { givesWay: true }]),
  );
});
