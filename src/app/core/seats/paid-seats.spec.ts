import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { newBundlesOf, paidSeatsNote } from './paid-seats';

interface Stay {
  bundleCode: string;
  seat: string;
  /** What the seat has cost, in dollars. */
  paid: number;
  hasLegroom?: boolean;
}

const booked = (...stays: Stay[]) => {
  const passengerSegment = aboard(
    ...stays.map(({ bundleCode, seat, hasLegroom = true }) => ({
      bundleCode,
      seats: [{ unitKey: seat, unitDesignator: seat }],
      ssrs: hasLegroom || bundleCode === 'BZU' ? [{ ssrCode: 'PECO', ssrKey: '' }] : [],
    })),
  );
  const guests = stays.map(({ paid }) => ({
    fees: paid ? [{ code: 'SEAT', flightReference: 'flight', serviceCharges: [{ amount: paid }] }] : [],
  }));
  return aBooking({ guests, journeys: [aJourney({ segments: [aSegment({ passengerSegment })] })] });
};

const legroom = { bundleCode: 'EZU', seat: '5D', paid: 33 };
const upgraded = { ...legroom, bundleCode: 'BZU' };

it.each<[string, Stay[], Stay[], string]>([
  [
    'has paid for a seat that the new bundle includes',
    [legroom],
    [upgraded],
    "You've already paid $33 for seat 5D. To get it back, choose another Extra Legroom seat after the upgrade.",
  ],
  [
    'has paid for two of them',
    [legroom, { ...legroom, seat: '5E', paid: 33.5 }],
    [upgraded, { ...upgraded, seat: '5E', paid: 33.5 }],
    "You've already paid $66.50 for seats 5D and 5E. To get it back, choose other Extra Legroom seats after the upgrade.",
  ],
  [
    'has paid for a lesser seat',
    [{ ...legroom, hasLegroom: false, paid: 17 }],
    [{ ...upgraded, paid: 17 }],
    "You've already paid $17 for seat 5D. To get it back, choose another seat after the upgrade.",
  ],
  ['gets the price back at once', [legroom], [{ ...upgraded, paid: 0 }], ''],
  ['has had the bundle before', [upgraded], [upgraded], ''],
])('tells a guest how to get a seat’s price back, who %s', (_, before, after, note) => {
  const [then, now] = [booked(...before), booked(...after)];
  expect(paidSeatsNote(then, newBundlesOf(then, now), now)).toBe(note);
});

it('tells a guest who has moved to another flight with the paid seat, too', () => {
  const [then, now] = [booked(legroom), booked(upgraded)];
  const moved = JSON.parse(
    JSON.stringify(now).replaceAll('"journey"', '"another journey"').replaceAll('"flight"', '"another flight"'),
  ) as typeof now;
  expect(paidSeatsNote(then, newBundlesOf(then, moved), moved)).toContain("You've already paid $33 for seat 5D.");
});
