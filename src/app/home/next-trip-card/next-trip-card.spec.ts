/*
 * Checks that the card draws an article for each flight, and that it has labelled arrows with two
 * flights but none with one.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { NextTripCard } from './next-trip-card';

it.each([
  ['one flight', ['BOS'], []],
  ['a connection', ['BOS', 'DEN'], ['Previous flight', 'Next flight']],
])('lets a traveller with only a mouse see every flight: %s', async (_, origins, arrows) => {
  // Makes every media query match, as on a wide screen. This must come before the card is created,
  // because its isWide field sets up the query then.
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener: vi.fn(), removeEventListener: vi.fn() }));
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  // The origin also serves as segment key and leg key, which keeps the two flights apart.
  const segments = origins.map((origin) => {
    const designator = { origin, destination: 'SAN', departure: '2027-03-01T10:00:00', arrival: '2027-03-01T12:00:00' };
    return aSegment({ segmentKey: origin, designator, legs: [aLeg({ legKey: origin })] });
  });
  // The empty records make each lookup give undefined, so the flights count as not having left and
  // their times stay blank.
  const result: Partial<FlightStatusResult> = {
    journey: aJourney({ segments }),
    statusPacks: {},
    departureDisplayGates: {},
    boardingDisplayTimes: {},
    departureDisplayTimes: {},
    scheduledDepartureDateTimes: {},
    actualDepartureDateTimes: {},
  };
  const fixture = TestBed.createComponent(NextTripCard);
  fixture.componentRef.setInput('nextSegments', segments);
  fixture.componentRef.setInput('nextTripStatusResult', result);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  expect(page.querySelectorAll('article')).toHaveLength(origins.length);
  expect([...page.querySelectorAll('button[aria-label]')].map(({ ariaLabel }) => ariaLabel)).toEqual(arrows);
});
