/*
 * Checks the rules for saved boarding passes first as plain functions, then through
 * BoardingPassCacheService with the device's storage behind it. Tests describe a flight in a few
 * words, which somePasses turns into loaded data and record into its stored form. The rule tests
 * pass the time in, while the device tests fake the clock. The service saves in the background, so
 * those tests wait for its signals or for the stored text before they compare anything.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';
import { firstValueFrom } from 'rxjs';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { buildFlightStatusResults, initFlightStatusResults } from '../../core/flight-status/flight-status-results';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import type { ShownPasses } from './boarding-pass';
import { BoardingPassCacheService } from './boarding-pass-cache-service';
import { journeyOfPasses, recordOf, savedRecordsOf, tripOf, utcTtlOf, withRecord } from './saved-pass-rules';

/**
 * At the stations it is 07:00, three hours before the default flight leaves at 15:00 UTC.
 */
const NOW = Date.parse('2030-03-10T12:00:00Z');

/**
 * What a test wants to be special about its passes. Anything left out gets a default in
 * somePasses, so a bare call gives flight 601 of trip ABC123 under the key "out".
 */
interface Told {
  key?: string;
  locator?: string;
  /** Local times at the stations, five hours behind UTC. */
  departure?: string;
  arrival?: string;
  /** The new departure time of a delayed flight. */
  estimated?: string;
  gate?: string;
  number?: string;
  guests?: Partial<Passenger>[];
}

/**
 * Builds the flight status with the app's own functions instead of a hand-written object, so the
 * rules under test read the same structure as in the app.
 */
function somePasses({
  key = 'out',
  locator = 'ABC123',
  gate = 'B1',
  number = '601',
  guests = [],
  estimated,
  ...times
}: Told = {}): ShownPasses {
  // Without an arrival of its own, a flight lands at 22:30 on the day it leaves. A test with a
  // later departure must therefore give an arrival too.
  const { departure = '2030-03-10T10:00:00', arrival = departure.replace(/T.*/, 'T22:30:00') } = times;
  // The variants are minutes from UTC. With -300, a departure at 10:00 is 15:00 UTC and a landing
  // at 22:30 is 03:30 UTC on the next day.
  const leg = aLeg({ legKey: key, designator: { departure, arrival }, legInfo: { departureTimeVariant: -300, arrivalTimeVariant: -300 } });
  const journey = aJourney({ journeyKey: key, segments: [aSegment({ legs: [leg], identifier: { identifier: number } })] });
  const statuses = estimated ? { [key]: { operationDetails: { tripOperationTimes: { departureTimes: { estimated } } } } } : {};
  const [flightStatusResult] = buildFlightStatusResults(initFlightStatusResults([journey]), statuses, [], NOW);
  // The passenger may be empty but not absent, because recordOf takes the object apart to remove
  // personal fields.
  const pass = { passenger: {}, segments: [{ gate, designator: journey.designator, legs: [] }] };
  const { passengers } = aBooking({ guests });
  return {
    boardingPasses: { recordLocator: locator, boardingPasses: [pass] },
    flightStatusResult: flightStatusResult!,
    passengers,
    comments: [],
  };
}

const record = (told: Told) => recordOf(somePasses(told));
/**
 * Journeys known by their key alone. Without stations and times, findAgain can match them by an
 * equal key but not by nearness.
 */
const journeys = (...keys: string[]) => keys.map((journeyKey) => ({ journeyKey }));

// The landing at 22:30 local time is 03:30 UTC on March 11, and one more day gives 03:30 UTC on
// March 12.
it('keeps a saved pass valid until a day after the last landing, in the time zone of its station', () => {
  expect(utcTtlOf(somePasses({ arrival: '2030-03-10T22:30:00' }))).toBe('2030-03-12T03:30:00.000Z');
});

// One zone lies behind the stations and one ahead of them. A rule that read station times as the
// phone's own time would give a wrong order in these tests.
describe.each(['America/Los_Angeles', 'Asia/Tokyo'])('in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  // Landed at 11:30 UTC, half an hour before NOW.
  const morning: Told = { key: 'morning', departure: '2030-03-10T04:00:00', arrival: '2030-03-10T06:30:00' };
  // Leaves at 23:00 UTC, so it is still to come at NOW.
  const evening: Told = { key: 'evening', departure: '2030-03-10T18:00:00', arrival: '2030-03-10T20:30:00' };
  // Left at 10:00 UTC and lands at 14:00 UTC, so NOW falls between the two.
  const inTheAir: Told = { key: 'in the air', departure: '2030-03-10T05:00:00', arrival: '2030-03-10T09:00:00' };

  // Each row holds a title, the flights already saved, the one just loaded and the keys expected
  // in order. The shared flight appears twice because the trip code differs, and the equal
  // departures leave the older record in front. The postponed flight keeps its key, so its new
  // record takes the place of the old one.
  it.each<[string, Told[], Told, string[]]>([
    ['the evening’s return flight first once the outbound flight has landed', [morning], evening, ['evening', 'morning']],
    ['the outbound flight first while it is in the air', [evening], inTheAir, ['in the air', 'evening']],
    ['no flight that is no longer part of the trip', [{ ...evening, key: 'gone' }], morning, ['morning']],
    ['the same flight of another trip as well', [{ ...evening, locator: 'OTHERX' }], evening, ['evening', 'evening']],
    ['a postponed flight only once', [evening, morning], { ...evening, departure: '2030-03-10T19:00:00' }, ['evening', 'morning']],
  ])('saves %s', (_, saved, fresh, keys) => {
    // The list of remaining journeys leaves out "gone", which is what removes that record.
    // withRecord gets no network flag here, so the order relies on navigator.onLine being true:
    // offline, the morning flight would still lead until 15:30 UTC.
    const records = withRecord(saved.map(record), record(fresh), journeys('morning', 'evening', 'in the air'), NOW);
    expect(records.map(({ flightStatusResult }) => flightStatusResult.journey.journeyKey)).toEqual(keys);
  });

  // The morning flight lands at 11:30 UTC. Offline it counts as landed only four hours later, so
  // at 14:00 the limit is 10:00 and it stays first, while at 16:00 the limit is 12:00 and the
  // evening flight takes over. With a network, 14:00 is already late enough.
  it.each([
    ['2030-03-10T11:00:00Z', false, 'morning'],
    ['2030-03-10T14:00:00Z', false, 'morning'],
    ['2030-03-10T14:00:00Z', true, 'evening'],
    ['2030-03-10T16:00:00Z', false, 'evening'],
  ])('at %s, with a network: %s, needs the pass of the %s’s flight, which may be late', (time, isOnline, first) => {
    const [needed] = savedRecordsOf([record(evening), record(morning)], Date.parse(time), isOnline);
    expect(needed?.flightStatusResult.journey.journeyKey).toBe(first);
  });

  // Seven flights compete for six places. The old record of "out" gives way to the one with gate
  // B7, and day 6, which leaves last, is cut off.
  it('replaces old passes with current ones, and drops those that are needed last', () => {
    const days = [1, 2, 3, 4, 5, 6].map((day) => record({ key: `day ${day}`, departure: `2030-03-1${day}T10:00:00` }));
    const fresh = record({ gate: 'B7' });
    const records = withRecord([record({}), ...days], fresh, journeys('out', ...days.map((_, i) => `day ${i + 1}`)), NOW);
    // Compares by toMatchObject because withRecord adds formerKeys to the fresh record. The length
    // of the list still has to agree.
    expect(records).toMatchObject([fresh, ...days.slice(0, 5)]);
  });
});

// The passes are for flight 601 at 10:00 and the candidate has another key, so time, stations and
// number must decide. A move to 19:30 is 9.5 hours, below the limit of 18. The next day at 09:55
// is 23 hours and 55 minutes away, which makes it another day's flight.
it.each<[string, boolean, Told]>([
  ['with a new time', true, { departure: '2030-03-10T19:30:00' }],
  ['with the same number, a day later and five minutes earlier', false, { departure: '2030-03-11T09:55:00' }],
  ['with another number, which the traveller is just choosing', false, { departure: '2030-03-10T11:30:00', number: '605' }],
  ['of another trip', false, { locator: 'OTHERX' }],
])('a flight %s is the one that the passes are for: %s', (_, isSame, { locator = 'ABC123', ...told }) => {
  const { journey } = somePasses({ key: 'new', ...told }).flightStatusResult;
  // Leaves ten hours after the flight of the passes, which is near enough in time, and stands
  // first in the list. A match that ignored the stations could pick it.
  const backOnSameDay = aLeg({ designator: { origin: 'TPA', destination: 'DEN', departure: '2030-03-10T20:00:00' } });
  const journeys = [aJourney({ journeyKey: 'back', segments: [aSegment({ legs: [backOnSameDay] })] }), journey];
  const booking = aBooking({ recordLocator: locator, journeys });
  expect(journeyOfPasses(tripOf(somePasses()), booking)).toBe(isSame ? journey : undefined);
});

describe('on the device', () => {
  beforeEach(() => {
    // Fakes the date alone. With setTimeout faked as well, the pause of 20 ms in the first test
    // would have nothing to end it.
    vi.useFakeTimers({ toFake: ['Date'], now: NOW });
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  });
  afterEach(() => vi.restoreAllMocks());
  // Reads the raw text past the service, to show what is really left on the device. It is null
  // when nothing is stored.
  const stored = async () => (await Preferences.get({ key: 'boardingPassCache' })).value;

  // The same personal values stand on the guest, the lap infant and the pass, because recordOf
  // cleans guests and passes in separate steps.
  it('saves the guests without their documents, and deletes them at once on request', async () => {
    const papers: Partial<Booking['passengers'][number]['value']> = {
      name: { first: 'Maya', last: 'Kim' },
      customerNumber: '1000200',
      info: { dateOfBirth: '1990-06-21' },
      addresses: [{ phone: '6175550187' }],
      travelDocuments: [{ number: 'P1234567' }],
      infant: { name: { first: 'Noa' }, dateOfBirth: '2029-08-01', travelDocuments: [{ number: 'P7654321' }] },
    };
    const service = TestBed.inject(BoardingPassCacheService);
    const shown = somePasses({ guests: [papers] });
    shown.boardingPasses.boardingPasses![0]!.passenger = { dateOfBirth: '1990-06-21', customerNumber: '1000200', barCode: 'M1KIM/MAYA' };
    service.cacheBoardingPasses(shown, journeys('out'));
    // The infant's name is one of the details that are kept. Waiting for it proves that the record
    // has been written, so the check for missing papers can't pass on an empty store.
    await vi.waitFor(async () => expect(await stored()).toContain('Noa'));
    await vi.waitFor(() => expect(service.cachedBoardingPassJourneyKeys()).toEqual(['out']));
    expect(await stored()).not.toMatch(/P1234567|P7654321|6175550187|1990-06-21|2029-08-01|1000200/);
    expect(await stored()).toContain('M1KIM/MAYA');

    // Signing out while passes are being saved leaves none behind either.
    service.cacheBoardingPasses(somePasses({ gate: 'B7' }), journeys('out'));
    // Follows the save without waiting, so that the deletion overtakes a write that may still be
    // under way.
    service.deleteCachedBoardingPasses();
    await vi.waitFor(() => expect(service.hasCachedBoardingPass()).toBe(false));
    // Gives a late write time to arrive. Without the pause, the check could succeed just before
    // the passes came back.
    await new Promise((resolve) => setTimeout(resolve, 20));
    expect([await stored(), service.cachedBoardingPassJourneyKeys()]).toEqual([null, []]);
  });

  // Passes saved while nobody was signed in belong to no member and stay. The lists of journeys
  // are empty, which does no harm here: they decide about older records of the same trip, and the
  // two trips have different codes.
  it('removes a member’s passes when another member signs in', async () => {
    const { customerNumberSubject } = TestBed.inject(StoreService);
    const service = TestBed.inject(BoardingPassCacheService);
    service.cacheBoardingPasses(somePasses({ key: 'without an account' }), journeys());
    customerNumberSubject.next('maya');
    service.cacheBoardingPasses(somePasses({ key: 'of Maya', locator: 'MAYASX' }), journeys());
    // Maya signs out and in again, which must not cost her the passes. Only the next member's
    // arrival removes them.
    for (const member of [null, 'maya']) customerNumberSubject.next(member);
    await vi.waitFor(() => expect(service.cachedBoardingPassJourneyKeys()).toEqual(['without an account', 'of Maya']));
    customerNumberSubject.next('noa');
    await vi.waitFor(() => expect(service.cachedBoardingPassJourneyKeys()).toEqual(['without an account']));
  });

  it('keeps no pass for a flight that is over, or that the airline has no passes for any more', async () => {
    const service = TestBed.inject(BoardingPassCacheService);
    const [shown, over] = [somePasses(), somePasses({ key: 'over', departure: '2030-03-08T10:00:00' })];
    // Makes sure that the test data is what the title says. The flight landed at 03:30 UTC on
    // March 9, so its pass expired a day later, before NOW.
    expect(over.flightStatusResult.statusPacks['over']?.status).toBe('past');
    service.cacheBoardingPasses(over, journeys('over', 'out'));
    service.cacheBoardingPasses(shown, journeys('over', 'out'));
    await vi.waitFor(() => expect(service.cachedBoardingPassJourneyKeys()).toEqual(['out']));
    // An empty list of passes isn't a missing part to missingPartsOf, so this case needs an answer
    // of its own: the saved pass has to go.
    service.cacheBoardingPasses({ ...shown, boardingPasses: { ...shown.boardingPasses, boardingPasses: [] } }, journeys('out'));
    await vi.waitFor(() => expect(service.hasCachedBoardingPass()).toBe(false));
  });

  it('keeps the outbound and the return flight, next to what an older version has saved', async () => {
    // Stored before the service is created, and as a single object instead of a list, which
    // savedRecordsOf also accepts.
    await Preferences.set({ key: 'boardingPassCache', value: JSON.stringify(record({ key: 'old', locator: 'OTHERX' })) });
    const service = TestBed.inject(BoardingPassCacheService);
    // The return flight is saved first although it leaves last. The expected order follows the
    // departures at 14:00, 15:00 and 01:00 UTC.
    service.cacheBoardingPasses(somePasses({ key: 'back', departure: '2030-03-10T20:00:00' }), journeys('out', 'back'));
    service.cacheBoardingPasses(somePasses({ departure: '2030-03-10T09:00:00' }), journeys('out', 'back'));
    await vi.waitFor(() => expect(service.cachedBoardingPassJourneyKeys()).toEqual(['out', 'old', 'back']));
    const find = async (...of: string[]) => {
      const found = await firstValueFrom(service.getCachedBoardingPass(...of));
      return found && [found.flightStatusResult.journey.journeyKey, found.boardingPasses.recordLocator];
    };
    expect(await find()).toEqual(['out', 'ABC123']);
    expect(await find('back')).toEqual(['back', 'ABC123']);
    expect(await find('old', 'ABC123')).toBeNull();
    // By now the three flights have landed, at 03:30 UTC, but their records are valid for almost
    // another day and must still be found.
    vi.setSystemTime(Date.parse('2030-03-11T05:00:00Z'));
    // The saved return flight belongs to ABC123, so this call removes nothing. The next one fits
    // both key and trip, which leaves two records.
    service.forget({ journeyKey: 'back' }, 'OTHERX');
    service.forget({ journeyKey: 'out' }, 'ABC123');
    await vi.waitFor(() => expect(service.cachedBoardingPassJourneyKeys()).toHaveLength(2));
    expect(await find('back')).toEqual(['back', 'ABC123']);
  });

  it('finds the current pass under every key that the flight had before its new times, for a page opened earlier', async () => {
    const service = TestBed.inject(BoardingPassCacheService);
    // The last move changes the number too. withRecord collects former keys by stations and time
    // without the numbers, so the final record still carries both "later" and "out".
    const moves: Told[] = [
      {},
      { key: 'later', departure: '2030-03-10T11:30:00' },
      { key: 'moved', departure: '2030-03-10T14:00:00', number: '605' },
    ];
    for (const shown of moves.map(somePasses)) service.cacheBoardingPasses(shown, [shown.flightStatusResult.journey]);
    await vi.waitFor(() => expect(service.cachedBoardingPassJourneyKeys()).toEqual(['moved']));
    const find = (key: string, locator: string) => firstValueFrom(service.getCachedBoardingPass(key, locator));
    expect([!!(await find('out', 'ABC123')), !!(await find('later', 'ABC123')), await find('out', 'OTHERX')]).toEqual([true, true, null]);
  });

  it('deletes the void pass of a flight that has a new time or number since, and no other', async () => {
    const service = TestBed.inject(BoardingPassCacheService);
    const back = somePasses({ key: 'back', departure: '2030-03-12T10:00:00' });
    for (const shown of [somePasses(), somePasses({ locator: 'OTHERX' }), back])
      service.cacheBoardingPasses(shown, journeys('out', 'back'));
    const later = { departure: '2030-03-10T11:30:00', number: '605' };
    // findAgain refuses 605 for a saved 601, so the numbers must not count when a pass is
    // forgotten. The same flight of OTHERX and the return flight two days later have to stay.
    service.forget(somePasses({ key: 'later', ...later }).flightStatusResult.journey, 'ABC123');
    await vi.waitFor(() => expect(service.flights().map((each) => each.recordLocator)).toEqual(['OTHERX', 'ABC123']));
    expect(service.cachedBoardingPassJourneyKeys()).toEqual(['out', 'back']);
  });

  // The first record ran out one second before NOW. The second still has a valid expiry time, but
  // no card can be shown from it.
  it.each<[string, object]>([
    ['has expired', { ...record({}), utcTtl: '2030-03-10T11:59:59.000Z' }],
    ['lacks its journey', { ...record({}), flightStatusResult: {} }],
  ])('drops a record at the start when it %s', async (_, old) => {
    await Preferences.set({ key: 'boardingPassCache', value: JSON.stringify(old) });
    const service = TestBed.inject(BoardingPassCacheService);
    await vi.waitFor(async () => expect(await stored()).toBeNull());
    await vi.waitFor(() => expect(service.hasCachedBoardingPass()).toBe(false));
    expect(await firstValueFrom(service.getCachedBoardingPass())).toBeNull();
  });

  it('finds the passes of a flight that has a new time, but not those of another flight or trip on the same route', async () => {
    const service = TestBed.inject(BoardingPassCacheService);
    service.cacheBoardingPasses(somePasses(), journeys('out'));
    await vi.waitFor(() => expect(service.flights()).toHaveLength(1));
    const later = (number: string) => somePasses({ key: 'later', departure: '2030-03-10T11:30:00', number }).flightStatusResult.journey;
    // The answer is the key under which the pass is saved, not the new key of the flight that was
    // asked for.
    expect(['ABC123', 'OTHERX'].map((recordLocator) => service.savedKeyOf(later('601'), recordLocator))).toEqual(['out', undefined]);
    expect(service.savedKeyOf(later('605'), 'ABC123')).toBeUndefined();
    const find = (number: string) => firstValueFrom(service.getCachedBoardingPass('later', 'ABC123', later(number)));
    expect([!!(await find('601')), await find('605')]).toEqual([true, null]);

    const back = somePasses({ key: 'back', departure: '2030-03-12T10:00:00' });
    // The trip now has flight 605 in place of 601. No journey in the list matches the saved
    // outbound flight any more, so saving the return flight drops it.
    service.cacheBoardingPasses(back, [back.flightStatusResult.journey, later('605')]);
    await vi.waitFor(() => expect(service.cachedBoardingPassJourneyKeys()).toEqual(['back']));
  });
});
