/*
 * Checks the arithmetic of a flight change on small invented bookings, with exact figures as
 * expectations. The groups follow the order in which the figures arise: what a guest paid, what
 * another flight costs against that and whether it is moved, then the same figures read from the
 * airline's summary, and last the comparison of two bookings. Each stage gets its input by hand
 * rather than from the stage before, so a failure points to one calculation. The builders at the
 * top make a new booking per call, and the tests can run in any order.
 */
import { aBooking, aboard, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Booking, PassengerFare, ServiceCharge } from '../../core/model/booking/booking';
import type { AdjustJourneyConfig } from './adjusted-journey';
import { calculateFareProperties, shouldUseMoveTrip } from './fare-properties';
import { calculateOriginalBookingInfo } from './original-prices';
import { changeTotalOf, checkRepriceCondition, farePropertiesOf, getJourneyFarePriceDifferences } from './payment-summary-figures';

/**
 * Discounts are given as positive amounts too; it is the type that makes them lower the fare.
 */
const price = (amount: number, type = 'FarePrice', code = ''): ServiceCharge => ({ amount, type, code });
const fare = (...serviceCharges: ServiceCharge[]): PassengerFare => ({ passengerType: 'ADT', serviceCharges });

/** Guests with this bundle; the fees belong to the first one. */
function journeyOf(journeyKey: string, departure: string, passengerFares: PassengerFare[], bundleCode = 'EZU') {
  const legs = [aLeg({ designator: { departure } })];
  // The journey key doubles as the flight reference, which the bundle fee in `trip` repeats as
  // 'out'.
  const segment = aSegment({ flightReference: journeyKey, legs, fares: [{ passengerFares }], passengerSegment: aboard({ bundleCode }) });
  return aJourney({ journeyKey, segments: [segment] });
}

/**
 * Only the first guest has a fee, with a tax of 3 beside the bundle's price. A bundle of 40 must
 * come out as 40: neither 43 with the tax, nor 20 as an average over two guests.
 */
const trip = (fares: PassengerFare[], { guests = 2, bundleCode = 'EZU', bundle = 0 } = {}): Booking =>
  aBooking({
    journeys: [journeyOf('out', '2024-05-10T08:00:00', fares, bundleCode)],
    guests: Array.from({ length: guests }, (_, i) => ({
      fees: i
        ? []
        : [{ code: bundleCode, flightReference: 'out', serviceCharges: [price(bundle, 'ServiceCharge'), price(3, 'Tax', 'USB')] }],
    })),
  });

const upgraded = (steps: number) => ({ data: { journeys: { out: { passengers: { 'guest 0': steps } } } } });

describe('the price that a guest has paid', () => {
  const discounted = [fare(price(100), price(0, 'Discount', 'BDAU')), fare(price(100), price(50, 'Discount', 'BD50'))];
  // An included tax is already in the fare, so 80.1 + 20.2 gives 100.3 and the 9 is left out. With
  // three guests and two fares, one guest flies for half: (100 + 100 + 50) / 3 is rounded to
  // 83.33.
  it.each<[string, Booking, number]>([
    ['is the fare with its taxes', trip([fare(price(80.1), price(20.2, 'Tax'), price(9, 'IncludedTax'))]), 100.3],
    ['is the average when one of two flies for half', trip(discounted), 75],
    ['is the average when one of three flies for half', trip(discounted, { guests: 3 }), 83.33],
  ])('%s', (_, booking, farePrice) => {
    expect(calculateOriginalBookingInfo(booking, null)[0]!.farePrice).toBe(farePrice);
  });

  // Where the table has no bundle that many steps down, the current one stands: BZUG less two
  // steps remains BZUG, whereas AZUG less two gives EZU. An empty code counts as EZU.
  it.each([
    ['BZUG', 0, 'BZUG'],
    ['BZUG', 1, 'EZU'],
    ['BZUG', 2, 'BZUG'],
    ['AZUG', 1, 'BZU'],
    ['AZUG', 2, 'EZU'],
    ['BZU', 1, 'BZU'],
    ['', 0, 'EZU'],
  ])('finds for "%s" after %d upgrade steps the purchased bundle %s', (bundleCode, steps, bought) => {
    const [original] = calculateOriginalBookingInfo(trip([], { bundleCode, bundle: 40 }), upgraded(steps));
    expect(original).toMatchObject({ bundleCode: bought, bundlePrice: 40 });
  });
});

describe('the price difference of another flight', () => {
  const originals = [{ bundleCode: 'EZU', farePrice: 100, bundlePrice: 20 }];
  // By default the new departure is far from the booked 10 May, so a row about the free period has
  // to pass its own date.
  const changeTo = (bundleCode: string, farePrice: number, bundlePrice: number, departure = '2024-06-20T08:00:00') =>
    ({
      isAdjustingJourneyFlags: [true],
      newJourneys: [{ designator: { departure } }],
      newFares: [{ fareKey: 'key', bundleCode, farePrice, bundlePrice }],
    }) as unknown as AdjustJourneyConfig;
  const compare = (config: AdjustJourneyConfig, allowed = false) => calculateFareProperties(trip([]), config, originals, allowed)[0]!;

  // The old price is 100 + 20. A dearer bundle costs 89.99 + 45 - 120 = 14.99, and a cheaper one
  // gives -30.01, which isn't raised to 0 as in the same bundle. The free period counts calendar
  // days: 24 May at 23:59 is still within 14 days of 10 May at 08:00, and midnight is too late.
  it.each([
    // A cheaper flight in the same bundle isn't refunded, and the airline moves it.
    ['in the same bundle', changeTo('EZU', 89.99, 20), false, [false, 0], [true, true]],
    ['in a more expensive bundle', changeTo('BZU', 89.99, 45), false, [false, 14.99], [false, true]],
    ['in a cheaper bundle', changeTo('NO', 89.99, 0), false, [false, -30.01], [false, false]],
    ['close to the old date, when the airline owes it', changeTo('BZU', 300, 45, '2024-05-24T23:59:00'), true, [true, 0], [true, true]],
    ['close to the old date otherwise', changeTo('EZU', 300, 20, '2024-05-24T23:59:00'), false, [false, 200], [false, true]],
    ['a day too late', changeTo('EZU', 300, 20, '2024-05-25T00:00:00'), true, [false, 200], [false, true]],
  ])('%s', (_, config, allowed, [exchange, priceDiff], isMoved) => {
    const properties = compare(config, allowed);
    expect(properties).toMatchObject({ exchange, priceDiff });
    const keepsBundle = config.newFares![0]!.bundleCode === 'EZU';
    // Without a waiver, and with one.
    expect([false, true].map((hasWaiver) => shouldUseMoveTrip(properties, hasWaiver, keepsBundle))).toEqual(isMoved);
  });

  // A missing fare must not pass for a difference of 0, because 0 in the same bundle means that
  // the flight is moved, as in the first row above.
  it('is unknown without a chosen fare, and the flight isn’t moved', () => {
    const properties = compare({ getBookingRequest: { recordLocator: 'ABC123', lastName: 'Sato' }, bookingKey: '' });
    expect(properties.priceDiff).toBeNaN();
    expect(shouldUseMoveTrip(properties, false, true)).toBe(false);
  });
});

describe('the airline’s payment summary', () => {
  // The total is for two guests, which tells figures for one guest from those for all.
  const line = (type: string, journeyIndex: number | undefined, perPassengerAmount: number, isExchange = false) => ({
    type,
    journeyIndex,
    perPassengerAmount,
    isExchange,
    totalAmount: perPassengerAmount * 2,
  });

  it('has the prices for each journey, including one that the booking didn’t have', () => {
    const lineItems = [
      line('fareDifference', 0, 10.1),
      line('bundle_difference', 0, 5.2),
      line('exchange', 2, 99, true),
      line('seat_changes', undefined, 7),
    ];
    // `priceDiff` is for one guest, 10.1 + 5.2, while the other two differences are totals. Index
    // 2 lies beyond the two booked journeys and adds a third entry, whose 99 is dropped as an
    // exchange.
    const [first, second, third, ...others] = farePropertiesOf({ lineItems }, 2);
    expect(first).toEqual({ exchange: false, priceDiff: 15.3, fareDiff: 20.2, bundleDiff: 10.4 });
    expect([second!.priceDiff, third, others]).toEqual([0, { exchange: true, priceDiff: 0, fareDiff: 0, bundleDiff: 0 }, []]);
    expect(changeTotalOf({ lineItems, total: 45 }, 2)).toEqual({
      repriceCondition: false,
      totalPriceDiff: 22.5,
      besides: { bags: 0, seats: 14, extras: 0 },
    });
    // Without passengers the total is divided by 1, so 4 stays 4.
    expect(changeTotalOf({ lineItems: [line('reprice_adjustment', undefined, 1)], total: 4 }, 0)).toMatchObject({
      repriceCondition: true,
      totalPriceDiff: 4,
    });
  });
});

it('compares the prices of a journey for all guests, except for an exchange', () => {
  const [before, now] = [[fare(price(100))], [fare(price(110.5))]].map((fares) => {
    const journeys = [journeyOf('out', '2024-05-10T08:00:00', fares), journeyOf('back', '2024-05-17T08:00:00', fares)];
    return aBooking({ journeys, guests: [{}, {}] });
  }) as [Booking, Booking];
  // Both journeys rise by 10.5 for each of two guests, so the 0 comes from the exchange flag
  // alone.
  expect(getJourneyFarePriceDifferences(before, now, [true, false])).toEqual([0, 21]);
});

// A difference counts only beside a journey that stays: 12.4 gives false when both journeys
// change, and also when the sole journey does.
it.each([
  [[12.4, 0], [true, false], true],
  [[0, 0], [true, false], false],
  [[12.4, 3], [true, true], false],
  [[12.4], [true], false],
])('with differences of %j and changes of %j decides whether a journey that stays was repriced: %s', (differences, flags, expected) => {
  expect(checkRepriceCondition(differences, flags)).toBe(expected);
});
