/*
 * Checks the pure steps from a booking to an insurance request: how the insured amount is worked
 * out and shared, who holds the policy, how close to departure a trip can still be insured, and
 * which name goes with the card. `data` builds one trip whose numbers the cases share, and each
 * case replaces only the part it is about.
 */
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { User } from '../../core/model/account';
import { ServiceChargeType } from '../../core/model/wire-enums';
import { cardHolderNameOf } from './purchase-request';
import type { InsuranceRequestData } from './quote-request';
import { createBaseRequest, isInsurable } from './quote-request';
import { usStateAddress } from './us-state-address';

const paying = (amount: number) => ({ fees: [{ serviceCharges: [{ amount, type: ServiceChargeType.ServiceCharge }] }] });
const named = (first: string, dateOfBirth: string) => ({ name: { first, last: 'Kline' }, info: { dateOfBirth } });
const address = usStateAddress({ countryCode: 'US', state: 'Colorado', line1: '1 Main', line2: null, city: 'Denver', zip: '80202' });

/**
 * The insured amount is 600 - 50.1 - 99.9 = 450. The guests aren't sorted by price, and Ben's
 * birthday carries a time, so that sorting and date matching are both put to the test.
 */
const data = (more: Partial<InsuranceRequestData> = {}): InsuranceRequestData => ({
  booking: aBooking({
    guests: [
      { ...paying(100), ...named('Ada', '1990-04-01') },
      { ...paying(300), ...named('Ben', '1985-07-09T00:00:00') },
      { ...paying(200), ...named('Cleo', '2018-01-01'), passengerTypeCode: 'CHD' },
    ],
    breakdown: { balanceDue: 600, totalAmount: 600 },
  }),
  tcOrder: { total: 50.1 },
  appliedPoints: 99.9,
  address,
  email: 'ben@example.com',
  user: null,
  ...more,
});

it('insures the amount paid for the flights in money, the most expensive guests first', () => {
  const { insuredAmount, insuredIndividuals } = createBaseRequest(data());
  expect(insuredAmount).toBe(450);
  // Ben's 300 is covered first, Cleo gets the remaining 150 of her 200, and nothing is left for
  // Ada. The result is still in the order of the booking.
  expect(insuredIndividuals.map(({ travelerInsuredAmount }) => travelerInsuredAmount)).toEqual([0, 300, 150]);
});

it('insures the whole price of the flights, although the price of the rental car includes what is due at its desk', () => {
  const [car, flights] = [{ total: 70.1, totalNow: 50.1 }, 450];
  // `totalNow` takes precedence over `total`; subtracting 70.1 instead would give 430.
  expect(createBaseRequest(data({ tcOrder: car })).insuredAmount).toBe(flights);
});

it.each([
  ['the signed-in guest', { profile: { id: '1', firstName: 'Ben', lastName: 'Kline', birthdate: '1985-07-09' } }, 'Ben'],
  ['the first adult when the traveller isn’t on the trip', { profile: { id: '1', firstName: 'Zoe', lastName: 'Kline' } }, 'Ada'],
])('makes the policy out to %s', (_, user, firstName) => {
  const { insuredIndividuals } = createBaseRequest(data({ user: { id: '1', ...user } satisfies User }));
  const primary = insuredIndividuals.filter(({ primaryInsured }) => primaryInsured);
  expect(primary).toEqual([expect.objectContaining({ firstName, email: 'ben@example.com', address })]);
  // Looks for the key and not its value, because the other guests must not have an `address` at
  // all.
  expect(insuredIndividuals.filter((each) => 'address' in each)).toHaveLength(1);
});

it.each([
  [24, false],
  [26, true],
])('insures a flight that leaves in %i hours: %s', (hours, isInTime) => {
  // 10 AM in Denver, six hours behind UTC.
  const departure = Date.parse('2027-05-01T16:00:00Z');
  // The variant is in minutes: 10:00 local time minus -360 minutes is 16:00 UTC, the same instant
  // as `departure`.
  const leg = aLeg({ designator: { departure: '2027-05-01T10:00:00' }, legInfo: { departureTimeVariant: -360 } });
  const booking = aBooking({ journeys: [aJourney({ segments: [aSegment({ legs: [leg] })] })] });
  // The limit is 25 hours, so 24 and 26 lie on either side of it. The current time is passed in,
  // which keeps the result independent of the clock.
  expect(isInsurable(data({ booking }), 100, departure - hours * 3_600_000)).toBe(isInTime);
});

it.each([
  [{ name: { first: 'Ada', last: 'Kline' }, accountName: 'x' }, 'Ada Kline'],
  [{ accountName: '{"first":"Ada","last":"Kline"}' }, 'Ada Kline'],
  [{ name: {}, accountName: 'A KLINE' }, 'A KLINE'],
])('finds the holder’s name in %j', (payment, name) => {
  expect(cardHolderNameOf(payment)).toBe(name);
});
