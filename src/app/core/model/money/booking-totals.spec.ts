import type { Booking, PassengerFare, PassengerFee, ServiceCharge } from '../booking/booking';
import { ServiceChargeType } from '../wire-enums';
import {
  bookingTaxesAndCharges,
  bookingTotalWithLoyaltyTransfer,
  calculateJourneyTotal,
  calculateSegmentTotal,
  infantFeesForJourney,
  totalsByPassenger,
} from './booking-totals';
import { getBookingBuddyDiscount, getJourneyBuddyDiscount } from './buddy-discount';
import { mergeFaresByPaxType, multiplyChargesByPaxType, paxTypeFareTotal, sumFareCharges } from './fares';
import { bookingTotalBeforeArrival, calculateBookingPointsEarned, calculatePointsEarned } from './points-earned';

const charge = (type: string, amount: number, code = ''): ServiceCharge => ({ type, amount, code });
const fare = (passengerType: string, ...serviceCharges: ServiceCharge[]): PassengerFare => ({ passengerType, serviceCharges });
const fee = (type: ServiceChargeType, code: string, amount: number, flightReference?: string, createdDate?: string): PassengerFee => ({
  type,
  code,
  flightReference,
  createdDate,
  serviceCharges: [charge('ServiceCharge', amount, code)],
});
const { SeatFee, SsrFee, ServiceFee } = ServiceChargeType;

interface Guest {
  type?: string;
  fees?: PassengerFee[];
  infantFees?: PassengerFee[];
}

/** One flight, named "F0", "F1" …, for each list of fares. `journeys` says how many flights each journey has. */
function aBooking(flights: PassengerFare[][], guests: Guest[] = [{}], { journeys = [flights.length], bundleCode = 'EZU' } = {}): Booking {
  const segments = flights.map((passengerFares, i) => ({
    flightReference: `F${i}`,
    designator: { arrival: `2026-06-0${i + 1}T12:00:00` },
    fares: [{ passengerFares }],
    passengerSegment: guests.map((_, guest) => ({ value: { passengerKey: `P${guest}`, bundleCode } })),
  }));
  let next = 0;
  return {
    journeys: journeys.map((count, i) => ({ journeyKey: `J${i}`, segments: segments.slice(next, (next += count)) })),
    passengers: guests.map(({ type = 'ADT', fees = [], infantFees }, i) => ({
      value: { passengerKey: `P${i}`, passengerTypeCode: type, fees, infant: infantFees && { fees: infantFees } },
    })),
    breakdown: { balanceDue: 0, totalAmount: 500 },
  } as unknown as Booking;
}

const amountsByCode = (charges: ServiceCharge[]) => charges.map(({ code, type, amount }) => [code || type, amount]);

describe('the price of a journey', () => {
  const fares = [
    fare('ADT', charge('FarePrice', 100), charge('IncludedTax', 7, 'US'), charge('Tax', 5, 'XF')),
    fare('CHD', charge('FarePrice', 80)),
  ];
  const fees = [
    fee(SeatFee, 'SEAT', 20, 'F0'),
    fee(SsrFee, 'CB1', 35, 'F0'),
    fee(SsrFee, 'PET', 99, 'F0'),
    fee(ServiceFee, 'UMNR', 150, 'F0'),
  ];
  const booking = () =>
    aBooking([fares, fares], [{ fees }, {}, { type: 'CHD', fees: [fee(ServiceFee, 'TDC', -5, 'F0')] }], { journeys: [1, 1] });

  it('adds up what all guests pay for fares and fees on its flights', () => {
    const { journeys } = booking();
    expect(calculateJourneyTotal(journeys[0], booking())).toBe(2 * 105 + 80 + 20 + 35 + 99 + 150);
    expect(calculateJourneyTotal(journeys[0], booking(), true)).toBe(2 * 105 + 80 + 150);
    expect(calculateSegmentTotal(journeys[1]!.segments[0], booking())).toBe(2 * 105 + 80);
    expect([calculateJourneyTotal(undefined, booking()), calculateJourneyTotal(journeys[0], undefined)]).toEqual([0, 0]);
  });

  it('counts a fare with a buddy discount for one guest only, and the full fare for the others', () => {
    const discounted = fare('ADT', charge('FarePrice', 100), charge('Discount', 50, 'BD50'), charge('Tax', 5, 'XF'));
    const flight = [...fares, discounted];
    const trip = aBooking([flight, flight], [{}, {}, { type: 'CHD' }]);
    expect(calculateJourneyTotal(trip.journeys[0], trip)).toBe(2 * (105 + 55 + 80));
  });

  it("counts a fee without a flight on the guest's last one", () => {
    const trip = aBooking([[], []], [{ fees: [fee(ServiceFee, 'UMNR', 150)] }], { journeys: [1, 1] });
    expect(trip.journeys.map((journey) => calculateJourneyTotal(journey, trip))).toEqual([0, 150]);
  });

  it('includes points only when they are requested', () => {
    const points = [charge('FarePoints', 1000)];
    expect([sumFareCharges(points), sumFareCharges(points, 2, false, true)]).toEqual([0, 20]);
  });

  it('is never below 0 for one type of guest', () => {
    const { journeys } = aBooking([
      [fare('ADT', charge('FarePrice', 50), charge('Discount', 60)), fare('INFT', charge('Tax', 8), charge('Discount', 3))],
    ]);
    expect([paxTypeFareTotal(journeys[0], 'ADT'), paxTypeFareTotal(journeys[0], 'INFT')]).toEqual([0, 5]);
  });

  it('is split across the guests to the cent', () => {
    expect(totalsByPassenger(booking())).toEqual({ P0: 2 * 112 + 304, P1: 2 * 112, P2: 2 * 80 - 5 });
  });
});

it.each([
  [100, [['FarePrice', 140]]],
  [30, []],
])('subtracts the infant fee from a lap infant fare of %d', (price, expected) => {
  const guests = aBooking([], [{ infantFees: [] }, { infantFees: [] }]).passengers;
  const charges = multiplyChargesByPaxType([fare('INFT', charge('FarePrice', price), charge('Tax', 30, 'INFT'))], guests);
  expect(amountsByCode(charges)).toEqual(expected);
});

describe('the merged fare of all flights', () => {
  const taxed = fare('ADT', charge('Tax', 3, 'XF'), charge('Tax', 4, 'XF'));

  it('adds up equal charges once there is a second flight', () => {
    expect(amountsByCode(mergeFaresByPaxType(aBooking([[taxed]]).journeys[0])[0]!.serviceCharges!)).toHaveLength(2);
    const booking = aBooking([[taxed], [taxed]]);
    expect(amountsByCode(mergeFaresByPaxType(booking.journeys[0])[0]!.serviceCharges!)).toEqual([['XF', 14]]);
    expect(taxed.serviceCharges![0]!.amount).toBe(3);
  });

  it('leaves out a fare with a buddy discount, but keeps one whose buddy code takes nothing off', () => {
    const fares = [fare('ADT', charge('Discount', 50, 'BD50')), fare('ADC', charge('Discount', 0, 'BDAU'))];
    expect(mergeFaresByPaxType(aBooking([fares]).journeys[0]).map(({ passengerType }) => passengerType)).toEqual(['ADC']);
  });
});

it('lists taxes and charges of all guests, without the price of fares and fees', () => {
  const flight = [
    fare('ADT', charge('FarePrice', 100), charge('Tax', 5, 'XF'), charge('FarePoints', 9, 'DISC')),
    fare('CHD', charge('Tax', 4, 'XF')),
  ];
  const upgrade = fee(ServiceFee, 'BZU', 30, 'F1');
  upgrade.serviceCharges!.push(charge('Tax', 2, 'USX'));
  const booking = aBooking([flight, flight], [{ fees: [upgrade, fee(SeatFee, 'SEAT', 20, 'F1')] }, {}, { type: 'CHD' }], {
    journeys: [1, 1],
  });
  expect(bookingTaxesAndCharges(booking)).toMatchObject({
    total: 30,
    charges: [
      { code: 'XF', amount: 28 },
      { code: 'USX', amount: 2 },
    ],
  });
  expect(bookingTaxesAndCharges(booking, { journeyKeys: ['J0'], paxTypes: ['CHD'] })).toMatchObject({ total: 4 });
});

it("adds up only the taxes of lap infants on the journey's flights", () => {
  const infantFees = [fee(ServiceFee, 'INFT', 20, 'F0'), fee(ServiceFee, 'INFT', 20, 'F1')];
  infantFees.forEach(({ serviceCharges }) => serviceCharges!.push(charge('Tax', 6, 'XF'), charge('Tax', -1, 'US')));
  const booking = aBooking([[], []], [{ infantFees }], { journeys: [1, 1] });
  expect(infantFeesForJourney(booking, booking.journeys[0])).toBe(6);
});

it('includes the fee for turning a cancelled trip into points', () => {
  expect(bookingTotalWithLoyaltyTransfer(aBooking([], [{ fees: [fee(ServiceFee, 'CTL', 25), fee(ServiceFee, 'GET', 9)] }]))).toBe(525);
  expect(bookingTotalWithLoyaltyTransfer(null)).toBe(0);
});

describe('points', () => {
  const taxedFare = [charge('FarePrice', 100), charge('IncludedTax', 7.5, 'US')];

  it.each([
    ['a fare without its included tax', taxedFare, 'EZU', 1.85],
    ['the best bundle', taxedFare, 'AZU', 5.55],
    ['an upgrade', taxedFare, 'BZUG', 0.925],
    ['a seat', [charge('ServiceCharge', 20, 'SEAT')], 'AZU', 0.8],
    ['a tax', [charge('Tax', 20, 'US')], 'AZU', 0],
  ])('are earned on %s', (_, charges, bundle, dollars) => {
    expect(calculatePointsEarned(charges, 1, bundle)).toBeCloseTo(dollars, 10);
  });

  it('are not earned on an unknown charge, which is reported', () => {
    const onError = vi.fn();
    const unknown = charge('Tax', 20, 'S1');
    expect(calculatePointsEarned([unknown], 1, 'EZU', undefined, onError)).toBe(0);
    expect(onError).toHaveBeenCalledExactlyOnceWith(new Error(`Unknown service charge: ${JSON.stringify(unknown)}`));
  });

  it.each([
    [30, 1.4, 0],
    [150, 0, 50],
  ])('are not earned on %d dollars that were paid with points', (value, dollars, left) => {
    const redemption = { value };
    expect(calculatePointsEarned([charge('FarePrice', 100)], 1, 'EZU', redemption)).toBeCloseTo(dollars, 10);
    expect(redemption.value).toBe(left);
  });

  it('of a booking are listed by fares, seats, bags and extras', () => {
    const fees = [
      fee(SeatFee, 'SEAT', 20, 'F0'),
      fee(SsrFee, 'CB1', 35, 'F0'),
      fee(SsrFee, 'PET', 100, 'F1'),
      fee(ServiceFee, 'EZU', 50, 'F0'),
    ];
    const booking = aBooking([[fare('ADT', ...taxedFare)], [fare('ADT', charge('FarePrice', 200))]], [{ fees }], { journeys: [1, 1] });
    const before = structuredClone(booking);
    expect(calculateBookingPointsEarned(booking)).toEqual({
      fares: { J0: 2.85, J1: 4 },
      seats: 0.8,
      bags: 1.4,
      extras: 4,
      total: 13.05,
    });
    expect(booking).toEqual(before);
  });

  it('are earned only on the share that was paid with money', () => {
    const booking = aBooking([[fare('ADT', charge('FarePrice', 400))]], [{ fees: [fee(SeatFee, 'SEAT', 100, 'F0')] }]);
    expect(calculateBookingPointsEarned(booking, 250)).toMatchObject({ fares: { J0: 3 }, seats: 4, total: 7 });
    const paid = { code: 'LY', createdDate: '2026-05-01T00:00:00Z', amounts: { amount: 450 } };
    expect(calculateBookingPointsEarned({ ...booking, payments: [paid] })).toMatchObject({ fares: { J0: 0 }, seats: 2, total: 2 });
    expect(calculateBookingPointsEarned({ ...booking, payments: [{ ...paid, createdDate: '2026-07-01T00:00:00Z' }] })).toMatchObject({
      total: 12,
    });
    expect(calculateBookingPointsEarned({ ...booking, breakdown: { balanceDue: 0, totalAmount: 0 } }, 1)).toMatchObject({ total: 0 });
  });

  it('are based on the price at arrival, or on the whole price if nothing is left of it', () => {
    const later = (amount: number) => aBooking([[]], [{ fees: [fee(SeatFee, 'SEAT', amount, 'F0', '2026-06-01T12:00:01')] }]);
    expect([100, 500].map((amount) => bookingTotalBeforeArrival(later(amount), later(amount).journeys[0]!.segments[0]!))).toEqual([
      400, 500,
    ]);
  });
});

describe('the buddy discount', () => {
  const full = (tax: number) => fare('ADT', charge('FarePrice', 200), charge('Tax', tax, 'US'), charge('Tax', 5, 'XF'));
  const discounted = (amount: number, tax: number) =>
    fare('ADT', charge('FarePrice', 200), charge('Discount', amount, 'BD25'), charge('Tax', tax, 'US'), charge('Tax', 5, 'XF'));

  it('adds up the savings on fares and taxes of both journeys', () => {
    const booking = aBooking(
      [
        [full(15), discounted(50, 11.25)],
        [full(18), discounted(60, 13.5)],
      ],
      [{}],
      { journeys: [1, 1] },
    );
    expect(getBookingBuddyDiscount(booking)).toMatchObject({
      discountCode: 'BD25',
      discountPercentage: 25,
      discounts: {
        fare: 110,
        charges: {
          total: 8.25,
          charges: [
            { code: 'US', amount: 8.25 },
            { code: 'XF', amount: 0 },
          ],
        },
      },
      total: 118.25,
    });
  });

  it.each([
    ['no fare is discounted', [full(15), fare('ADT', charge('Discount', 10, 'BDAU'))]],
    ['there is no full fare to compare with', [discounted(50, 11.25)]],
  ])('does not apply when %s', (_, fares) => {
    expect(getJourneyBuddyDiscount(aBooking([fares]).journeys[0])).toBeNull();
  });
});
