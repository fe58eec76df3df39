import { aBooking, aJourney, aSegment } from '../../../../../testing/bookings';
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
