/*
 * Checks the order built for the provider as plain data, without Angular. One test covers
 * travellers, flights and rounding; the other runs the billing address through both steps,
 * completion from the profile and conversion to the provider's fields.
 */
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { billingContactOf, buildOrderInfo } from './uplift-order';

const name = { first: 'Maya', last: 'Kim' };
const info = { dateOfBirth: '1990-04-02T00:00:00' };
/**
 * Every field is null, so whatever appears in the contact comes from the profile or a default.
 */
const nowhere: BillingAddress = { countryCode: null, line1: null, line2: null, city: null, state: null, zip: null };
const points = { pointsName: 'P', pointsUsed: 0, pointsRemaining: 0, originalOrderAmount: 0 };

// Guests 1, 3 and 4 drop out: an infant, one without a last name and one without a date of birth.
it('tells the provider who flies where, without infants and guests with missing details', () => {
  const booking = aBooking({
    guests: [
      { name, info },
      { name, info, passengerTypeCode: 'INFT' },
      { name, info },
      { name: { first: 'No', last: '' }, info },
      { name, info: {} },
    ],
    journeys: [aJourney({ segments: [aSegment({ fares: [{ productClass: 'QR' }], legs: [aLeg()] })] })],
  });
  // The amount is in cents and loses its fraction, giving 12,345; the premium is in dollars, and
  // 12.34 becomes 1,234 cents.
  const order = buildOrderInfo({ booking, amount: 12_345.4, premium: 12.34 });
  // The ids 0 and 2 are positions in the full guest list, so leaving out the infant doesn't
  // renumber the guest after it.
  expect(order).toEqual({
    travelers: [0, 2].map((id) => ({ id, first_name: 'Maya', last_name: 'Kim', date_of_birth: '04/02/1990' })),
    air_reservations: [
      {
        airline_name: 'Tavro Airways',
        origin: 'DEN',
        destination: 'TPA',
        trip_type: 'oneway',
        itinerary: [
          {
            departure_apc: 'DEN',
            departure_time: '20240501',
            arrival_apc: 'TPA',
            arrival_time: '20240501',
            fare_class: 'QR',
            carrier_code: 'Q3',
          },
        ],
        insurance: [{ id: '0', types: ['travel'], price: 1234 }],
      },
    ],
    add_ons: [],
    order_amount: 12_345,
  });
});

// In the second case the address of type B wins although type C is listed first, and nothing of
// the Texas address is mixed in. In the third, Ontario is looked up among the regions of the typed
// country and becomes ON, and the space after the postal code is trimmed.
it.each([
  ['California if no address is known', nowhere, [], { region: 'CA', country: 'US' }],
  [
    'the address in the profile',
    nowhere,
    [
      { addressType: 'C', state: 'Texas', city: 'Austin' },
      { addressType: 'B', state: 'NY', city: 'New York', zip: '10001', line1: '1 Broadway' },
    ],
    { region: 'NY', country: 'US', city: 'New York', postal_code: '10001', street_address: '1 Broadway' },
  ],
  [
    'the typed address',
    { ...nowhere, countryCode: 'CA', state: 'Ontario', zip: 'K1A ' },
    [],
    { region: 'ON', country: 'CA', postal_code: 'K1A' },
  ],
])('bills to %s', (_, given, addresses, contact) => {
  const order = buildOrderInfo({
    booking: aBooking(),
    amount: 1,
    premium: undefined,
    checkout: { contact: billingContactOf(given, { id: '1', addresses }), points },
  });
  // Fields without a value are absent from the contact, so the first case has only a region and a
  // country.
  expect(order.billing_contact).toEqual(contact);
});
