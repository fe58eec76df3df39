import { TestBed } from '@angular/core/testing';
import { aBooking, aJourney } from '../../../testing/bookings';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { TripCopies } from '../trip/trip-copies';
import { AfterChange } from './after-change';

it.each([
  ['kept', ['out', 'back'], []],
  ['cancelled', ['back'], ['out']],
  ['changed', ['new', 'back'], ['out']],
])('forgets the saved pass of a flight that was %s: %s', (_, journeyKeys, forgotten) => {
  const forget = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: TripCopies, useValue: { forget: vi.fn() } },
      { provide: BoardingPassCacheService, useValue: { forget } },
    ],
  });
  const withJourneys = (keys: string[]) => aBooking({ journeys: keys.map((journeyKey) => aJourney({ journeyKey })) });
  TestBed.inject(AfterChange).follow(withJourneys(['out', 'back']), withJourneys(journeyKeys));
  expect(forget.mock.calls.flat()).toEqual(forgotten);
});
