import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Designator, Journey, PassengerSegment } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { LiftStatus } from '../../core/model/wire-enums';
import type { BoardingPass, ShownPasses } from '../saved-passes/boarding-pass';
import { expandedSeats } from './expanded-seats';
import { passCarousels } from './pass-carousels';

const stretch = (origin: string, destination: string): Designator => ({
  origin,
  destination,
  departure: '2026-03-05T10:00:00',
  arrival: '2026-03-05T12:00:00',
});

const aPass = (first: string, stations: readonly string[], seat = '12C'): BoardingPass => ({
  passenger: { barCode: `code of ${first}`, name: { first, last: 'Kim' } },
  segments: [
    {
      designator: stretch(stations[0]!, stations.at(-1)!),
      identifier: { carrierCode: 'Q3', identifier: '123' },
      legs: stations.slice(1).map(() => ({ seat: { designator: seat } })),
    },
  ],
});

/** One flight to Boston via Chicago, and another from there to Cancún. */
function aJourneyOf(...guests: Partial<PassengerSegment>[]): Journey {
  const leg = (origin: string, destination: string, departureTerminal: string) =>
    aLeg({ legKey: origin, designator: stretch(origin, destination), legInfo: { departureTerminal } });
  return aJourney({
    segments: [
      aSegment({ segmentKey: 'through', legs: [leg('SAN', 'ORD', '2'), leg('ORD', 'BOS', '5')], passengerSegment: aboard(...guests) }),
      aSegment({ segmentKey: 'onward', legs: [leg('BOS', 'CUN', 'C')], passengerSegment: aboard(...guests) }),
    ],
  });
}

function shownWith(passes: BoardingPass[], guests: Partial<PassengerSegment>[] = [{ liftStatus: LiftStatus.CheckedIn }]): ShownPasses {
  const { passengers } = aBooking({
    guests: [
      { name: { first: 'Maya', last: 'Kim' }, infant: { name: { first: 'Noa', last: 'Kim' } } },
      { name: { first: 'Leo', last: 'Kim' } },
    ],
  });
  const flightStatusResult = { journey: aJourneyOf(...guests) } as Partial<FlightStatusResult> as FlightStatusResult;
  return { boardingPasses: { recordLocator: 'ABC123', boardingPasses: passes }, flightStatusResult, passengers, comments: [] };
}

it('groups passes for parts of a flight under the whole flight, and drops only the pass that matches no flight', () => {
  const passes = [
    aPass('Maya', ['SAN', 'ORD']),
    aPass('Leo', ['ORD', 'BOS']),
    aPass('Maya', ['DEN', 'LAS']),
    aPass('Stranger', ['BOS', 'CUN']),
  ];
  const carousels = passCarousels(shownWith(passes), 0);
  expect(carousels.map(({ key, label, cards }) => [key, label, ...cards.map(({ terminal }) => terminal)])).toEqual([
    ['SANBOS', '', '2', '5'],
    ['BOSCUN', 'BOS to CUN', 'C'],
  ]);
});

it('opens each flight at the chosen guest’s pass, and shows no label when there is only one flight', () => {
  const flights = [
    ['SAN', 'ORD', 'BOS'],
    ['BOS', 'CUN'],
  ];
  const passes = [...flights.flatMap((stations) => [aPass('Maya', stations), aPass('Leo', stations)]).slice(0, 3)];
  expect(passCarousels(shownWith(passes), 1).map(({ initialSlide }) => initialSlide)).toEqual([1, 0]);
  expect(passCarousels(shownWith(passes.slice(0, 2)), 0).map(({ label }) => label)).toEqual(['']);
});

it('shows the carrying guest’s extras on a lap infant’s pass', () => {
  const passes = [aPass('Noa', ['ORD', 'BOS'], 'LAP'), aPass('Leo', ['ORD', 'BOS'])];
  const ssrs = ['COB', 'SBLK'].map((ssrCode) => ({ ssrCode, ssrKey: ssrCode }));
  const [{ cards } = { cards: [] }] = passCarousels(shownWith(passes, [{ ssrs }, {}]), 0);
  expect(cards.map(({ isLapInfant, hasCarryOn, hasExpandedSpace }) => [isLapInfant, hasCarryOn, hasExpandedSpace])).toEqual([
    [true, true, true],
    [false, false, false],
  ]);
});

it.each<[string, string[], string]>([
  ['those in the comment', ['TavroBid Seat Upgrade - won - 05MAR26 Q3 123 DEN-SFO - Expanded Space 12C [12D,12E]'], '12D, 12E'],
  [
    'those in the last of two comments',
    [
      'TavroBid Seat Upgrade - won - 05MAR26 Q3 123 DEN-SFO - Expanded Space 12C [12D,12E]',
      'TavroBid Seat Upgrade - won - 05MAR26 Q3 123 DEN-SFO - Expanded Space 12C [12A]',
    ],
    '12A',
  ],
  ['none for another guest’s seat', ['TavroBid Seat Upgrade - won - 05MAR26 Q3 123 DEN-SFO - Expanded Space 14C [14D]'], ''],
  ['none for another day', ['TavroBid Seat Upgrade - won - 06MAR26 Q3 123 DEN-SFO - Expanded Space 12C [12D]'], ''],
  ['none in a comment about something else', ['Asked about 05MAR26 Q3 123 DEN-SFO - Expanded Space 12C [12D]'], ''],
])('finds the seats won in a bid: %s', (_, texts, seats) => {
  const [flight] = aPass('Maya', ['DEN', 'SFO']).segments;
  const comments = texts.map((text) => ({ text }));
  expect([expandedSeats(flight!, comments), expandedSeats(flight!, comments)]).toEqual([seats, seats]);
});
