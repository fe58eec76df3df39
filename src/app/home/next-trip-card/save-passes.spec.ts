/*
 * Checks when savePasses asks for boarding passes. Each case fills a real BoardingPassCacheService
 * with what was saved earlier, starts savePasses on a fixed trip, then lets the network return or
 * the traveller open home. The read function is a mock, so the calls it received are the result.
 * Because it saves nothing, the saved passes stay as they were, and a case can show that a lasting
 * difference is not read again and again.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { BehaviorSubject, firstValueFrom, of, Subject } from 'rxjs';
import { aBooking, aJourney } from '../../../testing/bookings';
import { BoardingPassLoad } from '../../check-in/boarding-passes/boarding-pass-load';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { NOTHING_OPEN } from '../../core/booking/self-service/self-servable-info';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { SessionService } from '../../core/session/session-service';
import type { NextTripDisplayData } from '../../flight-status/next-trip/next-trip-data';
import { nextTripData } from '../../flight-status/next-trip/next-trip-data';
import { NetworkService } from '../../platform/network/network-service';
import { savePasses } from './save-passes';

// The flight leaves at 16:00 UTC.
const booking = aBooking({ recordLocator: 'CHECKN', journeys: [aJourney()], guests: [{ name: { first: 'Noah', last: 'Bennett' } }] });

/** Saves the trip's passes once for each key that its flight has had. */
async function saveUnder(keys: readonly string[], statusResult: FlightStatusResult) {
  // The cache is the real service, so savePasses later looks up its records as it would in the
  // app.
  const cache = TestBed.inject(BoardingPassCacheService);
  const boardingPasses = { recordLocator: 'CHECKN', boardingPasses: [{ passenger: {}, segments: [] }] };
  for (const journeyKey of keys) {
    // The key is replaced in a copy, so the trip that the caller passes on keeps its own key.
    const flightStatusResult = { ...statusResult, journey: { ...statusResult.journey, journeyKey } };
    const { passengers } = booking;
    cache.cacheBoardingPasses({ boardingPasses, flightStatusResult, passengers, comments: [] }, [flightStatusResult.journey]);
  }
  // Saving isn't finished when the call returns, so this waits. Only the last key is listed: after
  // 'journey' and 'later' the cache names just 'later'. With no keys, both sides are empty and the
  // wait ends at once.
  await vi.waitFor(() => expect(cache.cachedBoardingPassJourneyKeys()).toEqual(keys.slice(-1)));
}

afterEach(() => vi.restoreAllMocks());

/**
 * What differs from the plain case. Left out, the fields mean a phone on home at 12:00 UTC, four
 * hours before the flight, with everybody checked in, nothing saved and one return of the network.
 */
interface Case {
  now?: string;
  isPhone?: boolean;
  page?: string;
  savedUnder?: string[];
  /** What the saved passes say about the flight. By default, the same as home. */
  saved?: Partial<FlightStatusResult>;
  hasBookingInState?: boolean;
  hasBoardingPass?: boolean;
  /** How many times the network returns. */
  returns?: number;
  /** Whether the traveller opens home afterwards. */
  opensHome?: boolean;
}
/**
 * These replace the whole map of times or gates in the saved status, as saveUnder gets a shallow
 * merge. The journey key stays the same, so the time or the gate alone makes the difference.
 */
const otherTime: Case['saved'] = { boardingDisplayTimes: { leg: { type: 'Scheduled', time: '2024-05-01T09:10:00' } } };
const otherGate: Case['saved'] = { departureDisplayGates: { leg: { type: 'Estimated', gate: 'B4' } } };

// The number is how many reads are expected. The clock decides the second case: 15:00 UTC on the
// day before is 25 hours ahead of the flight, outside the window of 24.
it.each<[string, number, Case]>([
  ['saves the passes for the next flight once there is a network', 1, {}],
  ['saves nothing more than a day before the flight', 0, { now: '2024-04-30T15:00Z' }],
  ['saves nothing before everybody is checked in', 0, { hasBoardingPass: false }],
  ['saves nothing if the passes are there', 0, { savedUnder: ['journey'] }],
  ['saves the passes again if the flight had another time and now has its former one again', 1, { savedUnder: ['journey', 'later'] }],
  ['saves the passes again if they have another boarding time', 1, { savedUnder: ['journey'], saved: otherTime }],
  ['saves the passes again if they have another gate, but not for ever', 1, { savedUnder: ['journey'], saved: otherGate, returns: 3 }],
  ['saves nothing in a browser, which other people may use', 0, { isPhone: false }],
  ['saves nothing while the session has a trip that is being booked', 0, { hasBookingInState: true }],
  ['saves nothing behind another page, where a trip may be about to be booked', 0, { page: '/tabs/booking' }],
  ['saves the passes once the traveller is back on home', 1, { page: '/tabs/booking', opensHome: true }],
])('%s', async (_, times, { now = '2024-05-01T12:00Z', isPhone = true, page = '/tabs/home', returns = 1, ...given }) => {
  const { savedUnder = [], saved, hasBookingInState, hasBoardingPass = true, opensHome } = given;
  // Only Date is faked, so the setTimeout in loaded still fires. It has to come before
  // nextTripData, which is given Date.now().
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) });
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isPhone);
  // Starts without a network, so nothing can be read until the loop below connects it. A
  // BehaviorSubject also passes on equal values, so each further connected value counts as another
  // return.
  const networkConnection$ = new BehaviorSubject({ connected: false });
  const read = vi.fn(() => of({}));
  // The code under test reads url afresh on each check, so a case can move the traveller by
  // changing it.
  const router = { url: page, events: new Subject<NavigationEnd>() };
  TestBed.configureTestingModule({
    providers: [
      { provide: NetworkService, useValue: { networkConnection$ } },
      { provide: BoardingPassLoad, useValue: { read } },
      { provide: SessionService, useValue: { hasBookingInState } },
      { provide: Router, useValue: router },
    ],
  });
  const trip: NextTripDisplayData = { ...nextTripData(booking, NOTHING_OPEN, {}, Date.now())!, hasBoardingPass };
  // The passes must be in the cache before savePasses starts, or its first comparison would find
  // none.
  await saveUnder(savedUnder, { ...trip.statusResult, ...saved });
  TestBed.runInInjectionContext(() => savePasses(signal(trip)));
  // Runs the effect behind toObservable, so that the trip has been emitted before the network
  // returns.
  TestBed.tick();
  // Waits as long as the saved passes and the script would take to load.
  const loaded = async () => {
    await firstValueFrom(TestBed.inject(BoardingPassCacheService).getCachedBoardingPass());
    await import('../../check-in/boarding-passes/boarding-pass-load');
    // A new task begins after the pending promise callbacks have run, so a read that was due has
    // happened by then.
    await new Promise((resolve) => setTimeout(resolve));
  };
  for (let i = 0; i < returns; i++) {
    networkConnection$.next({ connected: true });
    await loaded();
  }
  if (opensHome) {
    // The address changes before the event, since the event makes savePasses look at the address.
    // The network is still connected, so the navigation alone starts the read.
    router.url = '/tabs/home';
    router.events.next(new NavigationEnd(1, router.url, router.url));
    await loaded();
  }
  // With zero times the expected list is empty, so one comparison covers both that nothing was
  // read and that a read had exactly these arguments.
  expect(read.mock.calls).toEqual(
    Array(times).fill([{ ...trip.statusResult.journey, request: { recordLocator: 'CHECKN', lastName: 'Bennett' } }, { givesWay: true }]),
  );
});
