import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { Flows } from '../../core/model/booking/booking-codes';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { LegStatus } from '../../core/model/wire-enums';
import { canGiveBack, getEditedJourneys, getReplacedJourneys } from './bags-flow';

const tripOf = (...keys: string[]) => aBooking({ journeys: keys.map((journeyKey) => aJourney({ journeyKey })) });
const keysOf = (journeys: { journeyKey: string }[]) => journeys.map(({ journeyKey }) => journeyKey);

it.each([
  { flow: Flows.QuickEdit, now: ['out', 'back'], edited: ['out', 'back'] },
  { flow: Flows.ModifyBooking, now: ['out', 'back'], journeyKey: 'back', edited: ['back'], replaced: ['back'] },
  { flow: Flows.ModifyBooking, now: ['out at 9', 'back at 9'], journeyKey: 'back at 9', edited: ['back at 9'], replaced: ['back'] },
  { flow: Flows.CheckIn, now: ['out', 'back'], journeyKey: 'elsewhere', edited: [] },
  { flow: Flows.AdjustJourney, now: ['new', 'back'], journeyKey: 'new', edited: ['new'], replaced: ['out'] },
  { flow: Flows.AdjustJourney, now: ['out', 'new'], edited: ['new'], replaced: ['back'] },
  { flow: Flows.AdjustJourney, now: ['new', 'newer'], journeyKey: 'new', edited: ['new', 'newer'], replaced: ['out', 'back'] },
])('edits $edited of $now in the flow $flow', ({ flow, now, journeyKey, edited, replaced }) => {
  const [committed, booking] = [tripOf('out', 'back'), tripOf(...now)];
  const journeys = getEditedJourneys(flow, booking, committed, journeyKey);
  expect(keysOf(journeys)).toEqual(edited);
  if (replaced) expect(keysOf(getReplacedJourneys(journeys, booking, committed))).toEqual(replaced);
});

it("doesn't edit the bags of a flight whose doors are closed", () => {
  const flown = aJourney({ segments: [aSegment({ legs: [aLeg({ legInfo: { status: LegStatus.Closed } })] })] });
  const booking = aBooking({ journeys: [flown, aJourney({ journeyKey: 'back' })] });
  expect(keysOf(getEditedJourneys(Flows.NewBooking, booking, booking))).toEqual(['back']);
});

it.each([
  ['two days before departure', '2024-04-29T16:00:00Z', undefined, true],
  ['on the day of departure', '2024-05-01T08:00:00Z', undefined, false],
  ['after departure', '2024-05-01T20:00:00Z', undefined, false],
  ['when the flight is delayed', '2024-05-01T20:00:00Z', '2024-05-01T18:00:00', false],
])('says whether a bag can be returned %s: %s', (_, now, time, canBe) => {
  const status = time ? ({ departureDisplayTimes: { leg: { time } } } as unknown as KnownStatus) : undefined;
  expect(canGiveBack(aJourney(), status, Date.parse(now))).toBe(canBe);
});
