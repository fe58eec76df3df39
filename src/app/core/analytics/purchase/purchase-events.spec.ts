import { TestBed } from '@angular/core/testing';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { recordEvents } from '../../../../testing/recorded-events';
import { ErrorService } from '../../../platform/errors/error-service';
import type { Booking, PassengerFee, Payment } from '../../model/booking/booking';
import { StoreService } from '../../state/store-service';
import { SelectedExtras } from '../ecommerce/selected-extras';
import { hashBookingEmail } from './hash-booking-email';
import { PurchaseEvents } from './purchase-events';

function start() {
  const { sent, provider, ecommerce } = recordEvents();
  const processError = vi.fn();
  const car = {
    itemId: 'Budget | WXYZ',
    discountedListPrice: 80,
    taxTotal: 8.1,
    feeTotal: 2,
    orderItemLocationList: [{ usageDate: '2026-03-01T10:00:00' }, { usageDate: '2026-03-03T09:00:00' }],
  };
  const extras: SelectedExtras = {
    getCar: () => car,
    getHotel: () => undefined,
    // Still selected, although it may not have been bought.
    getInsurancePremium: () => 99,
    getRentalCompany: () => 'Budget',
  };
  const providers = [provider, { provide: ErrorService, useValue: { processError } }, { provide: SelectedExtras, useValue: extras }];
  TestBed.configureTestingModule({ providers });
  return { events: TestBed.inject(PurchaseEvents), raw: sent, sent: ecommerce, processError, car };
}

const fee = (code: string, amount: number, flightReference = 'out', createdDate = '2026-01-01'): PassengerFee => ({
  code,
  flightReference,
  createdDate,
  serviceCharges: [{ amount, type: 'ServiceCharge', code }],
});
const paid = (code: string, amount: number, paymentKey = `${code} ${amount}`): Payment => ({
  code,
  paymentKey,
  amounts: { amount, currencyCode: 'USD' },
  authorizationStatus: 'Approved',
});
const ssrs = [{ ssrCode: 'CB1', ssrKey: 'bag' }];
const seats = [{ unitKey: 'unit', unitDesignator: '7A', departureStation: 'DEN', arrivalStation: 'TPA' }];
const wifi = { ssrCode: 'WIFI', ssrKey: 'wifi' };

const journey = (name: 'out' | 'back', stay = {}) => {
  const price = { type: 'FarePrice', amount: name === 'out' ? 100 : 120, code: '' };
  const fares = [{ productClass: 'EZ', passengerFares: [{ passengerType: 'ADT', serviceCharges: [price] }] }];
  const legs = [aLeg({ designator: name === 'out' ? {} : { origin: 'TPA', destination: 'DEN' } })];
  return aJourney({
    journeyKey: name,
    segments: [aSegment({ segmentKey: name, flightReference: name, fares, legs, passengerSegment: aboard(stay) })],
  });
};

const trip = (booking: Partial<Booking> = {}, fees: PassengerFee[] = []) =>
  aBooking({ guests: [{ fees }], journeys: [journey('out'), journey('back')], breakdown: { balanceDue: 0, totalAmount: 220 }, ...booking });

it('reports a new booking with the names that analytics expects', async () => {
  const { events, sent, car } = start();
  const fees = [fee('EZU', 30), fee('SEAT', 12), fee('SEAT', 15, 'out', '2026-01-02'), fee('CB1', 40), fee('USB', 9)];
  const journeys = [journey('out', { bundleCode: 'EZU', ssrs: [...ssrs, wifi, { ssrCode: 'KID2', ssrKey: 'k' }], seats })];
  const breakdown = { balanceDue: 0, totalAmount: 300, journeyTotals: { totalTax: 21, totalDiscount: 5 } };
  const booking = trip({ journeys, breakdown, payments: [paid('LY', 50), paid('CF', 20), paid('VI', 230)] }, fees);
  await events.sendSuccessfulPurchase(booking, { selectedPaymentMethod: 'CREDIT_CARD' }, { car, insurancePremium: 25 });
  const [purchase] = sent();
  expect(purchase).toMatchObject({
    event: 'purchase',
    value: 325,
    payment_type: 'LY, CF, VI',
    payment_method: 'CREDIT_CARD',
    tavro_points_applied: 70,
    special_assistance: 'stroller',
    basis: 'currency',
    discount: 5,
    return_date: '',
  });
  expect(purchase).not.toHaveProperty('coupon');
  expect(purchase!.items.map(({ item_id, item_variant, price, location_id }) => [item_id, item_variant, price, location_id])).toEqual([
    ['journey', 'EZ', 100, ''],
    ['bundle', 'qira', 30, ''],
    ['seat', 'standard', 15, '7A'],
    ['bag', 'checked', 40, '1 of 1'],
    ['wifi', 'wifi', 0, undefined],
    ['rental car', 'Unknown', 90.1, 3],
    ['travel insurance', undefined, 25, undefined],
  ]);
  expect(new Set(purchase!.items.slice(0, 5).map(({ item_category2 }) => item_category2))).toEqual(new Set(['one-way']));
});

it('reports the value of a point for a booking paid in points', async () => {
  const { events, sent } = start();
  TestBed.inject(StoreService).loyaltyPointsRewardMultiplierSubject.next({ multiplier: 0.0125, rateSource: 'provided' });
  const breakdown = { balanceDue: 0, totalAmount: 5.6, totalPoints: 12_000 };
  await events.sendSuccessfulPurchase(trip({ breakdown, payments: [paid('LP', 12_000), paid('VI', 5.6)] }));
  expect(sent()).toMatchObject([
    { value: 155.6, tavro_points_applied: 150, tavro_points_earned: null, basis: 'points', x_rate: 0.0125, rate_source: 'provided' },
  ]);
});

describe('after a change', () => {
  it('reports what was added', async () => {
    const { events, sent } = start();
    const before = trip({ payments: [paid('VI', 220)] });
    const after = trip({ journeys: [journey('out', { seats }), journey('back')], payments: [paid('VI', 220), paid('VI', 15)] }, [
      fee('SEAT', 15),
    ]);
    await events.sendSuccessfulPostBookingPurchase(after, before);
    expect(sent()).toMatchObject([{ event: 'purchase', value: 15, tax: 0, tdc: null, items: [{ item_id: 'seat', price: 15 }] }]);
  });

  it('reports what was refunded first', async () => {
    const { events, sent } = start();
    const [bag, seat] = [journey('out', { ssrs }), journey('out', { seats })];
    const before = trip({ journeys: [bag], payments: [] }, [fee('CB1', 40)]);
    const after = trip({ journeys: [seat], payments: [paid('VI', -25)] }, [fee('SEAT', 15)]);
    await events.sendSuccessfulPostBookingPurchase(after, before);
    expect(sent().map(({ event, value, items }) => [event, value, items.map(({ item_id }) => item_id)])).toEqual([
      ['refund', 25, ['bag']],
      ['purchase', 0, ['seat']],
    ]);
  });

  it('reports only the cancelled journey', async () => {
    const { events, sent } = start();
    const before = trip({ payments: [paid('VI', 220)] });
    const after = trip({ journeys: [journey('out')], payments: [paid('VI', 220), paid('VI', -120)] });
    await events.sendCancellationEvent(after, before, { selectedPaymentMethod: 'REFUND' }, true);
    expect(sent()).toMatchObject([{ event: 'refund', value: 120, cancellation: true, involuntary_change: true, payment_method: 'REFUND' }]);
    expect(sent()[0]!.items.map(({ item_name, item_category2 }) => [item_name, item_category2])).toEqual([['TPA', undefined]]);
  });

  it("reports nothing when nothing changed, even if only one answer contains the seat's type", async () => {
    const { events, sent } = start();
    const [before, after] = [null, { propertyList: [{ key: 'PREMIUM', value: 'TRUE' }] }].map((seatInformation) =>
      trip({ journeys: [journey('out', { seats: [{ ...seats[0], seatInformation }] })] }, [fee('SEAT', 15)]),
    );
    await events.sendSuccessfulPostBookingPurchase(after!, before!);
    expect(sent()).toEqual([]);
  });
});

it('reports an error for a booking that it cannot read, but does not throw', async () => {
  const { events, raw, processError } = start();
  await events.sendSuccessfulPurchase({} as Booking);
  expect(raw).toEqual([]);
  expect(processError.mock.calls[0]![0]).toEqual(new Error('Analytics purchase event not created properly'));
});

it.each([
  ['the same person at Google', ' Ada.Kline@GMail.com ', 'adakline@gmail.com', true],
  ['different people elsewhere', 'ada.kline@example.com', 'adakline@example.com', false],
])('recognises %s by email address', async (_, a, b, isSamePerson) => {
  const [first, second] = await Promise.all(
    [a, b].map((emailAddress) => hashBookingEmail({ contacts: [{ value: { contactTypeCode: 'B', emailAddress } }] })),
  );
  expect(first).toMatch(/^[0-9a-f]{64}$/);
  expect(first === second).toBe(isSamePerson);
  expect(await hashBookingEmail({ contacts: [{ value: { contactTypeCode: 'P', emailAddress: a } }] })).toBe('');
});
