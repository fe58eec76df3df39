import { aboard, aBooking, aJourney, aSegment } from '../../../../../testing/bookings';
import { removedPrices } from './removed-prices';

const charge = (type: string, amount: number, code = type) => ({ type, amount, code });

it('counts only the prices of the removed guest, in money and points', () => {
  const fare = (passengerType: string, ...serviceCharges: ReturnType<typeof charge>[]) => ({ passengerType, serviceCharges });
  const passengerFares = [
    fare('ADT', charge('FarePrice', 100), charge('Tax', 12.3)),
    fare('CHD', charge('FarePrice', 80), charge('PromotionDiscount', 5), charge('Tax', 12.1), charge('FarePoints', 4000)),
  ];
  const journey = aJourney({ segments: [aSegment({ fares: [{ passengerFares }] })] });
  const fees = [
    { serviceCharges: [charge('ServiceCharge', 30), charge('IncludedTax', 2.1, 'USB')] },
    { serviceCharges: [charge('SeatFee', 9.99)] },
  ];
  const booking = aBooking({ journeys: [journey, journey], guests: [{}, { passengerTypeCode: 'CHD', fees }] });
  expect(removedPrices(booking, booking.passengers[1]!.value)).toMatchObject({
    baseFareAmount: 150,
    baseFarePointAmount: 8000,
    taxesAndFeesAmount: 24.2,
    addOns: 39.99,
  });
  expect(removedPrices(booking, booking.passengers[0]!.value)).toMatchObject({ baseFareAmount: 200, taxesAndFeesAmount: 24.6, addOns: 0 });
});

it('counts a bundle in points if bundles are priced in points', () => {
  const passengerFares = [{ passengerType: 'ADT', serviceCharges: [charge('FarePoints', 6800), charge('Tax', 5.6)] }];
  const journey = aJourney({ segments: [aSegment({ fares: [{ passengerFares }], passengerSegment: aboard({ bundleCode: 'BZU' }) })] });
  const fees = [
    { code: 'BZU', flightReference: 'flight', serviceCharges: [charge('ServiceCharge', 64)] },
    { serviceCharges: [charge('SeatFee', 9)] },
  ];
  const booking = aBooking({ journeys: [journey], guests: [{ fees }, { fees }] });
  const pricesOf = (bundlesInPoints: boolean) => removedPrices(booking, booking.passengers[0]!.value, bundlesInPoints);
  expect(pricesOf(true)).toMatchObject({ baseFarePointAmount: 13_200, taxesAndFeesAmount: 5.6, addOns: 9 });
  expect(pricesOf(false)).toMatchObject({ baseFarePointAmount: 6800, taxesAndFeesAmount: 5.6, addOns: 73 });
});
