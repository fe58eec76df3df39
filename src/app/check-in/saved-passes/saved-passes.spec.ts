import { TestBed } from '@angular/core/testing';
import { Preferences } from '@capacitor/preferences';
import { firstValueFrom } from 'rxjs';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { buildFlightStatusResults, initFlightStatusResults } from '../../core/flight-status/flight-status-results';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import type { BoardingPassCacheRecord, ShownPasses } from './boarding-pass';
import { BoardingPassCacheService } from './boarding-pass-cache-service';
import { shouldCacheNewData, utcTtlOf } from './saved-pass-rules';

const NOW = Date.parse('2030-03-10T12:00:00Z');

interface Told {
  key?: string;
  locator?: string;
  /** On the stations' clocks, five hours behind. */
  departure?: string;
  arrival?: string;
  /** When it leaves after all. */
  estimated?: string;
  gate?: string;
  guests?: Partial<Passenger>[];
}

function somePasses({ key = 'out', locator = 'ABC123', gate = 'B1', guests = [], estimated, ...times }: Told = {}): ShownPasses {
  const { departure = '2030-03-10T10:00:00', arrival = departure.replace(/T.*/, 'T22:30:00') } = times;
  const leg = aLeg({ legKey: key, designator: { departure, arrival }, legInfo: { departureTimeVariant: -300, arrivalTimeVariant: -300 } });
  const journey = aJourney({ journeyKey: key, segments: [aSegment({ legs: [leg] })] });
  const statuses = estimated ? { [key]: { operationDetails: { tripOperationTimes: { departureTimes: { estimated } } } } } : {};
  const [flightStatusResult] = buildFlightStatusResults(initFlightStatusResults([journey]), statuses, [], NOW);
  const pass = { passenger: {}, segments: [{ gate, designator: journey.designator, legs: [] }] };
  const { passengers } = aBooking({ guests });
  return {
    boardingPasses: { recordLocator: locator, boardingPasses: [pass] },
    flightStatusResult: flightStatusResult!,
    passengers,
    comments: [],
  };
}

const record = (told: Told): BoardingPassCacheRecord => {
  const shown = somePasses(told);
  return { ...shown, utcTtl: utcTtlOf(shown) };
};

it('lets a saved pass count until a day after the last landing, by the clock of its station', () => {
  expect(utcTtlOf(somePasses({ arrival: '2030-03-10T22:30:00' }))).toBe('2030-03-12T03:30:00.000Z');
});

describe.each(['America/Los_Angeles', 'Asia/Tokyo'])('in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each<[string, Told | null, Told, boolean]>([
    ['when there are none', null, {}, true],
    ['with a new gate', {}, { gate: 'B7' }, true],
    ['with a delay', {}, { estimated: '2030-03-10T10:45:00' }, true],
    ['of a flight that was put off', {}, { departure: '2030-03-10T11:00:00' }, true],
    ['unchanged', {}, {}, false],
    ['of a later journey', {}, { key: 'back', departure: '2030-03-12T10:00:00' }, false],
    ['of an earlier journey', { departure: '2030-03-12T10:00:00' }, { key: 'sooner' }, true],
    [
      'of the way back once the way out has landed',
      { departure: '2030-03-09T18:00:00' },
      { key: 'back', departure: '2030-03-11T06:00:00' },
      true,
    ],
    [
      'of the way back while the way out is in the air',
      { arrival: '2030-03-10T07:30:00' },
      { key: 'back', departure: '2030-03-10T20:00:00' },
      false,
    ],
    ['of a trip whose flights were changed', { key: 'gone' }, { departure: '2030-03-14T10:00:00' }, true],
    ['of another trip', { key: 'gone', locator: 'OTHERX' }, { departure: '2030-03-14T10:00:00' }, false],
  ])('takes new passes %s: %s', (_, stored, fresh, isTaken) => {
    expect(shouldCacheNewData(stored && record(stored), somePasses(fresh), ['out', 'back', 'sooner'], NOW)).toBe(isTaken);
  });
});

describe('on the device', () => {
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: NOW }));
  const stored = async () => (await Preferences.get({ key: 'boardingPassCache' })).value;

  it('saves the guests without their papers, and forgets them at once when asked', async () => {
    const papers: Partial<Booking['passengers'][number]['value']> = {
      name: { first: 'Maya', last: 'Kim' },
      info: { dateOfBirth: '1990-06-21' },
      addresses: [{ phone: '6175550187' }],
      travelDocuments: [{ number: 'P1234567' }],
      infant: { name: { first: 'Noa' }, dateOfBirth: '2029-08-01', travelDocuments: [{ number: 'P7654321' }] },
    };
    const service = TestBed.inject(BoardingPassCacheService);
    service.cacheBoardingPasses(somePasses({ guests: [papers] }), ['out']);
    await vi.waitFor(async () => expect(await stored()).toContain('Noa'));
    expect([service.hasCachedBoardingPass(), service.cachedBoardingPassJourneyKey()]).toEqual([true, 'out']);
    expect(await stored()).not.toMatch(/P1234567|P7654321|6175550187|1990-06-21|2029-08-01/);

    // Who signs out while passes are being saved leaves none behind either.
    service.cacheBoardingPasses(somePasses({ gate: 'B7' }), ['out']);
    service.deleteCachedBoardingPasses();
    await vi.waitFor(() => expect(service.hasCachedBoardingPass()).toBe(false));
    await new Promise((resolve) => setTimeout(resolve, 20));
    expect([await stored(), service.cachedBoardingPassJourneyKey()]).toEqual([null, null]);
  });

  it('keeps no pass of a flight for which the airline has none any more, nor of one that is over', async () => {
    const service = TestBed.inject(BoardingPassCacheService);
    const [shown, over] = [somePasses(), somePasses({ key: 'over', departure: '2030-03-08T10:00:00' })];
    expect(over.flightStatusResult.statusPacks['over']?.status).toBe('past');
    service.cacheBoardingPasses(over, ['over', 'out']);
    service.cacheBoardingPasses(shown, ['over', 'out']);
    await vi.waitFor(() => expect(service.cachedBoardingPassJourneyKey()).toBe('out'));
    service.cacheBoardingPasses({ ...shown, boardingPasses: { ...shown.boardingPasses, boardingPasses: [] } }, ['out']);
    await vi.waitFor(() => expect(service.hasCachedBoardingPass()).toBe(false));
  });

  it.each<[string, object]>([
    ['has had its day', { ...record({}), utcTtl: '2030-03-10T11:59:59.000Z' }],
    ['lacks its journey', { ...record({}), flightStatusResult: {} }],
  ])('drops at the start what %s', async (_, old) => {
    await Preferences.set({ key: 'boardingPassCache', value: JSON.stringify(old) });
    const service = TestBed.inject(BoardingPassCacheService);
    await vi.waitFor(async () => expect(await stored()).toBeNull());
    await vi.waitFor(() => expect(service.hasCachedBoardingPass()).toBe(false));
    expect(await firstValueFrom(service.getCachedBoardingPass())).toBeNull();
  });
});
