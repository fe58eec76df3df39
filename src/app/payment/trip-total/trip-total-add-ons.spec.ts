import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Passenger, PassengerFee, PassengerSegment } from '../../core/model/booking/booking';
import { AddOnStatus, AddOnType } from '../../core/model/wire-enums';
import { getDueOnSite, getHotelDueAtProperty } from './add-on-category';
import type { TripTotalRouteDetail } from './trip-total';
import { buildTripTotalAddOns } from './trip-total-add-ons';
import { buildTripTotalCar, formatCarDateTime } from './trip-total-car';
import { toTripTotalHotel } from './trip-total-hotel';

/** From Denver to Tampa and back. */
const aTrip = (outbound: Partial<PassengerSegment>[], inbound: Partial<PassengerSegment>[] = [], guests: Partial<Passenger>[] = []) =>
  aBooking({
    journeys: [
      aJourney({ segments: [aSegment({ flightReference: 'out', passengerSegment: aboard(...outbound) })] }),
      aJourney({
        segments: [
          aSegment({
            flightReference: 'back',
            passengerSegment: aboard(...inbound),
            legs: [aLeg({ designator: { origin: 'TPA', destination: 'DEN' } })],
          }),
        ],
      }),
    ],
    guests,
  });
const fee = (flightReference: string | null, code: string, amount: number, discount = 0): PassengerFee => ({
  flightReference,
  // Bags and seats are identified by their fee, everything else by its service.
  ...(code.length === 4 && code !== 'SEAT' ? { ssrCode: code } : { code }),
  serviceCharges: [{ amount }, { type: 'Discount', amount: discount }],
});
const seat = { unitKey: '3A', unitDesignator: '3A' };
const legroom = { seats: [seat], ssrs: [{ ssrCode: 'PECO', ssrKey: 'PECO' }] };

/** Every line as description, amount and tooltip. */
const linesOf = (booking: ReturnType<typeof aTrip>) =>
  buildTripTotalAddOns({ booking }).map(({ category, amount, details }) => [
    category,
    amount,
    ...((details ?? []) as readonly TripTotalRouteDetail[]).map((line): unknown[] => Object.values(line)),
  ]);

it('lists bags that are all included in the bundle, at no charge', () => {
  expect(linesOf(aTrip([{ bundleCode: 'AZU' }, { bundleCode: 'AZU' }]))).toEqual([
    ['bags', 0, ['DEN → TPA: 2 Carry-On', 0, 'Included in Qirest Bundle'], ['DEN → TPA: 4 Checked', 0, 'Included in Qirest Bundle']],
  ]);
});

it('adds paid bags to the included ones, on their own journey', () => {
  const qirer = [{ bundleCode: 'BZUG' }, { bundleCode: 'BZU' }];
  const booking = aTrip(qirer, [{}, {}], [{ fees: [fee('out', 'CB1', 40.1, 5)] }, { fees: [fee('back', 'COB', 30.2)] }]);
  expect(linesOf(booking)).toEqual([
    [
      'bags',
      65.3,
      ['DEN → TPA: 2 Carry-On', 0, 'Included in Qirer Bundle'],
      ['DEN → TPA: 3 Checked', 35.1, '2 Included in Qirer Bundle'],
      ['TPA → DEN: 1 Carry-On', 30.2, null],
    ],
  ]);
});

it('lists seats by flight and type, and a seat without a fee as part of the bundle', () => {
  const guests = [{ fees: [fee('out', 'SEAT', 20)] }, { fees: [fee('out', 'SEAT', 9)] }, { fees: [fee('out', 'SEAT', 20.1)] }];
  const booking = aTrip([legroom, { seats: [seat] }, legroom], [{ ...legroom, bundleCode: 'BZU' }, {}], guests);
  expect(linesOf(booking).at(-1)).toEqual([
    'seats',
    49.1,
    ['DEN → TPA: 2 Extra Legroom', 40.1, null],
    ['DEN → TPA: 1 Standard', 9, null],
    ['TPA → DEN: 1 Extra Legroom', 0, 'Included in Qirer Bundle'],
  ]);
});

it('names a standard seat as what it is, even if the bundle includes a better one', () => {
  const standard = {
    ...legroom,
    seats: [{ ...seat, seatInformation: { propertyList: [{ key: 'WINDOW', value: 'TRUE' }] } }],
    bundleCode: 'BZU',
  };
  expect(linesOf(aTrip([standard])).at(-1)).toEqual(['seats', 0, ['DEN → TPA: 1 Standard', 0, 'Included in Qirer Bundle']]);
});

it('lists nothing for a bare fare', () => {
  expect(linesOf(aTrip([{ bundleCode: 'NO' }], [{ bundleCode: 'NO' }], [{ fees: [fee('out', 'TDC', 5)] }]))).toEqual([]);
});

it('names the journey of pets, and leaves out priority boarding that is free', () => {
  const fees = [fee('out', 'PETC', 99), fee('out', 'PETC', 99), fee('out', 'TQBY', 10, 10)];
  expect(linesOf(aTrip([{}], [{}], [{ fees }]))).toEqual([['pet', 198, ['2 Pets: DEN → TPA', 198, null]]]);
});

it('puts add-ons with details first, and the rest in alphabetical order', () => {
  const selectedRoom = { totalInclusivePrice: 150.1, totalExclusivePrice: 130, totalTaxesAndFees: 20.1, propertyFees: 30.2 };
  const hotel = toTripTotalHotel({ propertyName: 'Sea View', numberOfNights: 2, selectedRoom });
  const booking = aTrip([{}], [{}], [{ fees: [fee(null, 'OFOP', 25)] }]);
  const addOns = buildTripTotalAddOns({ booking, hotel, insuranceAmount: 0 });
  expect(addOns.map(({ label, amount }) => [label, amount])).toEqual([
    ['Hotel', 150.1],
    ['Refundable Trip', 25],
    ['Travel Insurance', 0],
  ]);
  expect(addOns[0]!.details).toMatchObject({ nights: 2, hotelTotal: 180.3, dueAtProperty: 30.2 });
  expect([getHotelDueAtProperty(addOns), getHotelDueAtProperty(addOns.slice(1))]).toEqual([30.2, undefined]);
  expect(toTripTotalHotel({ propertyName: 'Sea View', numberOfNights: 2 })).toBeUndefined();
});

describe('a rental car', () => {
  const item = {
    itemId: 'x | CCAR',
    providerCode: 'ZD',
    total: 140,
    totalNow: 120,
    orderItemLocationList: [{ usageDate: '2027-06-14T09:05:00' }, { usageDate: '2027-06-17T18:00:00Z' }],
    orderItemSkuCatalogList: [
      {
        orderItemSkuCatalogFeeList: [
          { amount: 12, description: 'Airport Fee (1)' },
          { amount: 8, description: null },
        ],
      },
    ],
  };

  it('is shown with the local times of its desk, and its price without the fees', () => {
    const [car] = buildTripTotalAddOns({ booking: aBooking({ journeys: [] }), car: buildTripTotalCar(item) });
    expect(car).toMatchObject({
      amount: 120,
      details: { description: 'Compact Car from Budget', dateRange: '06/14 @ 9:05 AM - 06/17 @ 6:00 PM', baseAmount: 100 },
    });
  });

  it('is listed with its whole price if its fees are due at the rental desk, but costs only what the airline charges', () => {
    const minivan = { ...item, discountedListPrice: 110, taxTotal: 10, feeTotal: 20 };
    const addOns = buildTripTotalAddOns({ booking: aBooking({ journeys: [] }), car: buildTripTotalCar(minivan) });
    expect(addOns).toMatchObject([{ amount: 120, details: { carTotal: 140, baseAmount: 120, dueAtDesk: 20 } }]);
    expect(getDueOnSite(addOns)).toEqual([{ label: 'Due at the Rental Desk', amount: 20 }]);
  });

  it('has a line of its own before its company has answered, so that its price isn’t shown as a part of the fare', () => {
    const value = { type: AddOnType.Car, status: AddOnStatus.Active, summary: { total: 157.71 } };
    const booking = aBooking({ journeys: [], addOns: [{ key: 'car', value }] });
    expect(buildTripTotalAddOns({ booking, car: null })).toEqual([{ category: 'car', label: 'Rental Car', amount: 157.71 }]);
    expect(buildTripTotalAddOns({ booking, car: buildTripTotalCar(item) })).toMatchObject([{ amount: 120 }]);
  });

  it('can do without missing details', () => {
    expect(buildTripTotalCar({ itemId: 'x|ZZZZ', total: 50 })).toMatchObject({ description: 'Unknown Car', beginDate: '', total: 50 });
    expect([buildTripTotalCar({})?.description, buildTripTotalCar(null), formatCarDateTime('soon')]).toEqual(['Car', null, '']);
  });
});
