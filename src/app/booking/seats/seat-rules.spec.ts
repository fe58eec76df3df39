import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { Passenger } from '../../core/model/booking/booking';
import { SeatClass } from '../../core/seats/seat-class';
import type { SeatMapUnit, SeatMapWithFees } from '../../core/seats/seat-map';
import { unitsOfSeatMap } from '../../core/seats/seat-map';
import { UnitAvailability, UnitType } from '../../core/seats/unit-codes';
import type { FlightSeats } from './flight-seats';
import { selectionOf } from './flight-seats';
import { findGuestsWithoutBundleSeat, getReserveSeatNotificationMessage } from './reserve-checks';
import type { Cabin } from './seat-rules';
import { judgeSeat } from './seat-rules';
import { getPaymentTotal } from './seat-total';

const { Open, CheckedIn, Reserved } = UnitAvailability;

/** Row 1 is in the best class, and row 2 is an exit row. A seat's price depends on its row. */
const unit = (designator: string, availability = Open): SeatMapUnit => {
  const [row, letter] = [Number.parseInt(designator, 10), designator.slice(-1)];
  const codes = [row === 1 && 'BUSINESS', row === 2 && 'EXITROW', letter === 'A' && 'WINDOW'].filter((code) => code !== false);
  const properties = codes.map((code) => ({ code, value: 'TRUE' }));
  return { unitKey: designator, designator, availability, type: UnitType.NormalSeat, properties, group: row, x: 0, y: row };
};

const prices: Record<number, number> = { 1: 0, 2: 35, 3: 20, 4: 15 };

function seatMap(guests: string[], taken: Record<string, UnitAvailability> = {}, free: readonly number[] = []): SeatMapWithFees {
  const units = [1, 2, 3, 4].flatMap((row) => [...'ACDEF'].map((letter) => unit(`${row}${letter}`, taken[`${row}${letter}`])));
  const groups = Object.entries(prices).map(([group, amount]) => ({
    key: Number(group),
    value: { group: Number(group), fees: [{ serviceCharges: [{ amount: free.includes(Number(group)) ? 0 : amount }] }] },
  }));
  return {
    seatMap: {
      seatmapReference: 'map',
      departureStation: 'DEN',
      arrivalStation: 'TPA',
      decks: [{ key: 1, value: { compartments: [{ key: 'Y', value: { units } }] } }],
    },
    fees: guests.map((passengerKey) => ({ key: passengerKey, value: { passengerKey, groups } })),
  };
}

interface Setting {
  guests?: Partial<Passenger>[];
  pet?: boolean;
  canRemove?: boolean;
  /** The seats of each guest: chosen during this visit, and already paid for. */
  chosen?: string[];
  paid?: string[];
  bundleCode?: string;
  taken?: Record<string, UnitAvailability>;
  /** Rows that cost nothing. */
  free?: readonly number[];
}

function sit({ guests = [{}, {}], pet, canRemove = true, chosen = [], paid = [], bundleCode = '', taken, free }: Setting = {}) {
  const ssrs = pet ? [{ ssrCode: 'PETC', ssrKey: 'pet' }] : [];
  const segment = aSegment({ passengerSegment: aboard(...guests.map((_, i) => (i ? {} : { ssrs }))) });
  const booking = aBooking({ journeys: [aJourney({ segments: [segment] })], guests });
  const map = seatMap(
    booking.passengers.map(({ value }) => value.passengerKey),
    taken,
    free,
  );
  const flight: FlightSeats = { segment, seatMap: map, canView: true, canEdit: true, canRemove, bundleCodes: guests.map(() => bundleCode) };
  const seat = (designator: string, i: number) =>
    selectionOf(
      [flight],
      0,
      booking.passengers[i]!.value,
      unitsOfSeatMap(map.seatMap).find(({ unitKey }) => unitKey === designator)!,
    );
  const cabin: Cabin = { booking, flight, seatMapIndex: 0, selectedSeats: chosen.map(seat), originalSeats: paid.map(seat) };
  const tap = (designator: string, guest = 0, isConfirmed = false) => {
    const verdict = judgeSeat(seat(designator, guest), cabin, isConfirmed);
    if (verdict.is === 'refused') return verdict.text;
    if (!('selectedSeats' in verdict)) return verdict.is;
    return `${verdict.is}: ${verdict.selectedSeats.map((each) => `${each.unit.designator} ${each.unit.price}`).join(', ')}`;
  };
  return { tap, cabin, seat, flight };
}

const infant = {};
const [adultWithInfant, child] = [{ infant }, { passengerTypeCode: 'CHD' }];
const LATE = 'Seat removals and downgrades are not allowed within 24 hours of departure.';
const INFANTS = 'Two adults each with an infant in arms are not allowed in the same row.';

it.each<[string, Setting, Parameters<ReturnType<typeof sit>['tap']>, string]>([
  ['takes a seat at the price of its guest', {}, ['3A'], 'added: 3A 20'],
  ['moves a guest to another seat', { chosen: ['3A', '3C'] }, ['4A'], 'moved: 4A 15, 3C 20'],
  ['releases a seat, whichever guest has it', { chosen: ['3A', '3C'] }, ['3C'], 'released: 3A 20'],
  ['asks before an exit row', {}, ['2A'], 'exitRow'],
  ['accepts a confirmed exit row', {}, ['2A', 0, true], 'added: 2A 35'],
  ['releases an exit row without asking', { chosen: ['2A'] }, ['2A'], 'released: '],
  ['allows no pet in first class, before any other rule', { pet: true, chosen: ['1A'] }, ['1A'], 'pet'],
  ['allows no pet in a confirmed exit row', { pet: true }, ['2A', 0, true], 'pet'],
  ['never asks a child about an exit row', { guests: [child] }, ['2A'], expect.stringContaining('children') as string],
  ['never asks about an exit row with an infant', { guests: [adultWithInfant] }, ['2A'], expect.stringContaining('infants') as string],
  ['lets a guest with an infant leave an exit row', { guests: [adultWithInfant], chosen: ['2A'] }, ['2A'], 'released: '],
  ['lets a child leave an exit row', { guests: [child], chosen: ['2A'] }, ['2A'], 'released: '],
  ['refuses two infants on the same side of a row', { guests: [adultWithInfant, adultWithInfant], chosen: ['3A'] }, ['3C', 1], INFANTS],
  ['allows infants across the aisle', { guests: [adultWithInfant, adultWithInfant], chosen: ['3A'] }, ['3D', 1], 'added: 3A 20, 3D 20'],
  [
    'keeps a checked-in seat for its guest',
    { paid: ['3A'], taken: { '3A': CheckedIn } },
    ['3A', 1],
    expect.stringMatching('checked in') as string,
  ],
  ['keeps a paid seat on the last day', { canRemove: false, chosen: ['3A'], paid: ['3A'] }, ['3A'], LATE],
  ['refuses a cheaper seat on the last day', { canRemove: false, chosen: ['3A'], paid: ['3A'] }, ['4A'], LATE],
  ['accepts a more expensive seat on the last day', { canRemove: false, chosen: ['3A'], paid: ['3A'] }, ['2A', 0, true], 'moved: 2A 35'],
  ['releases an unpaid seat on the last day', { canRemove: false, chosen: ['3A'] }, ['3A'], 'released: '],
])('%s', (_, setting, tap, outcome) => expect(sit(setting).tap(...tap)).toEqual(outcome));

it('points out a better class only if the bundle includes it and it has free seats', () => {
  const betterThan = (setting: Setting) => {
    const { cabin, seat } = sit({ bundleCode: 'AZU', ...setting });
    const verdict = judgeSeat(seat('3A', 0), cabin);
    return 'inferiorTo' in verdict ? verdict.inferiorTo : undefined;
  };
  const full = Object.fromEntries([...'ACDEF'].map((letter) => [`1${letter}`, Reserved]));
  expect(betterThan({})).toBe(SeatClass.BUSINESS);
  expect(betterThan({ taken: full })).toBeUndefined();
  expect(betterThan({ bundleCode: 'EZU' })).toBeUndefined();
});

it('charges nothing for a seat that the guest keeps, whatever its price today', () => {
  const { cabin, seat } = sit();
  const paid = { ...seat('3A', 0), unit: { ...seat('3A', 0).unit, price: 35 } };
  expect(getPaymentTotal([seat('3A', 0), seat('4A', 1)], [paid])).toBe(15);
  expect(getPaymentTotal([seat('4C', 0)], [paid])).toBe(-20);
  expect(getPaymentTotal(cabin.selectedSeats, [])).toBe(0);
});

describe('seats included in a bundle', () => {
  /** The guests who still need their seat. The second guest's bundle includes one. */
  const check = (setting: Setting, change: Partial<FlightSeats> = {}) => {
    const { flight, cabin } = sit(setting);
    const guests = cabin.booking.passengers.map(({ value }) => value);
    const flights = [{ ...flight, bundleCodes: ['EZU', 'AZU'], ...change }];
    const [missing] = findGuestsWithoutBundleSeat(flights, { ...cabin, guests, ownSeats: cabin.originalSeats });
    return missing!.map(({ passengerKey }) => passengerKey);
  };
  const allBut = (free: string): Setting['taken'] => {
    const designators = [1, 2, 3, 4].flatMap((row) => [...'ACDEF'].map((letter) => `${row}${letter}`));
    return Object.fromEntries(designators.filter((each) => each !== free).map((each) => [each, Reserved]));
  };

  it.each([
    { what: 'are required', missing: check({}), expected: ['guest 1'] },
    { what: 'are required although another guest has a seat', missing: check({ chosen: ['3A'] }), expected: ['guest 1'] },
    { what: 'are all chosen', missing: check({ chosen: ['3A', '3C'] }), expected: [] },
    { what: 'are not required without a seat map', missing: check({}, { seatMap: null }), expected: [] },
    { what: 'are required while one is left', missing: check({ taken: allBut('1F') }), expected: ['guest 1'] },
    { what: 'are required if the guest has given one up', missing: check({ taken: allBut(''), paid: ['1F'] }), expected: ['guest 1'] },
    { what: 'are not required after the last one is taken', missing: check({ taken: allBut('1F'), chosen: ['1F'] }), expected: [] },
    { what: 'are not required if the others cost money', missing: check({ taken: allBut('4F') }), expected: [] },
    { what: 'are not required if only an exit row is left', missing: check({ taken: allBut('2F'), free: [2] }), expected: [] },
    { what: "are not required on a flight that can't be changed", missing: check({}, { canEdit: false }), expected: [] },
  ])('$what', ({ missing, expected }) => expect(missing).toEqual(expected));

  it('names the flights and the guests, and escapes both', () => {
    const { flight } = sit();
    const { segment } = flight;
    const odd = { ...flight, segment: { ...segment, designator: { ...segment.designator, origin: '<b>' } } };
    expect(getReserveSeatNotificationMessage([flight, odd], [[], ['<i>']], 1)).toBe(
      'Please choose a seat for &lt;i&gt; on Flight 2 (&lt;b&gt; to TPA) before continuing.',
    );
  });

  it.each([
    ['some guests on one flight', [['Ken', 'Hana'], []], 'seats for Ken and Hana on Flight 1 (DEN to TPA)'],
    ['the same guests on every flight', [['Ken'], ['Ken']], 'seats for Ken on both flights'],
    ['everybody on every flight', Array(4).fill(['Ken', 'Hana', 'Mio']), 'seats for all 3 guests on all 4 flights'],
  ])('asks in one sentence for the seats of %s', (_, names: string[][], seats) => {
    const flights = names.map(() => sit().flight);
    expect(getReserveSeatNotificationMessage(flights, names, 3)).toBe(`Please choose ${seats} before continuing.`);
  });

  it('lists the flights if different guests need seats on them', () => {
    const { flight } = sit();
    expect(getReserveSeatNotificationMessage([flight, flight], [['Ken'], ['Ken', 'Hana', 'Mio']], 3)).toContain(
      '<li>Flight 1 (DEN to TPA): Ken</li><li>Flight 2 (DEN to TPA): all 3 guests</li></ul>',
    );
  });
});
