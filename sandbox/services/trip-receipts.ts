import type { Service } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking, Fee, Payment } from '../world/booking';
import type { HotelReservation } from '../world/hotels';
import { totalOf as rentalsTotal } from '../world/rental-cars';
import { BAG_CODES, specialServices } from '../world/special-services';
import type { Charge } from '../world/taxes';
import { fareCharges, infantCharges, sumOf, totalsOf } from '../world/totals';
import { dollars } from './flight-forms';
import { reservationFor } from './hotels';

const METHODS: Partial<Record<string, string>> = {
  LP: 'TavroPoints',
  LY: 'TavroPoints',
  CF: 'Flight Credit',
  CS: 'Flight Credit',
  VI: 'Visa',
  MC: 'Mastercard',
};

const isFare = ({ type }: Charge) => type === 'FarePrice' || type.endsWith('Discount');

const line = (label: string, level: number, cents: number, pointAmount = 0) => ({
  label,
  level,
  pointAmount,
  amount: dollars(cents),
  displayPlus: pointAmount > 0 && cents > 0,
});

/** The total of one kind of fees, in cents and in points. */
const feesOf = (booking: Booking, isMeant: (fee: Fee) => boolean) => {
  const fees = booking.guests.flatMap((guest) => guest.fees.filter(isMeant));
  const sum = (inPoints: boolean) => sumOf(fees.filter((fee) => !!fee.inPoints === inPoints).flatMap(({ charges }) => charges));
  return [sum(false), sum(true)] as const;
};

function linesOf(booking: Booking) {
  const { total, points } = totalsOf(booking);
  const fares = fareCharges(booking);
  const farePoints = fares.reduce((sum, { type, amount }) => (type === 'FarePoints' ? sum + amount : sum), 0);
  const cars = rentalsTotal(booking.rentals);
  const parts = [
    line('Base Fare', 2, sumOf(fares.filter(isFare)), farePoints),
    line('Bundles', 2, ...feesOf(booking, ({ type }) => type === 'ServiceBundle')),
    line('Bags & Extras', 2, ...feesOf(booking, ({ type }) => type === 'SsrFee')),
    ...BAG_CODES.map((code) => line(specialServices[code]!.name, 3, ...feesOf(booking, (fee) => fee.code === code))),
    line('Reserved Seats', 2, ...feesOf(booking, ({ type }) => type === 'SeatFee')),
    line('Taxes and carrier fees', 2, sumOf(fares.filter((charge) => !isFare(charge))) + sumOf(infantCharges(booking))),
  ].filter(({ amount, pointAmount }) => amount || pointAmount);
  return [line('FLIGHTS', 1, total - cars, points), ...parts, ...(cars ? [line('CAR RENTAL', 1, cars)] : [])];
}

const linesOfRoom = ({ total, exclusive }: HotelReservation) => [
  line('HOTEL BOOKING', 1, total),
  line('Base Rate', 2, exclusive),
  line('Taxes and Fees', 2, total - exclusive),
];

function transactionOf({ code, amount, account }: Payment) {
  const name = METHODS[code] ?? code;
  const phrase = ['TavroPoints', 'Flight Credit'].includes(name) ? `${amount > 0 ? 'from' : 'to'} account` : 'ending in';
  const source = account ? ` ${phrase} x${account.slice(-4)}` : '';
  const inPoints = name === 'TavroPoints';
  return {
    label: `${name}${source}`,
    pointAmount: inPoints ? amount : 0,
    amount: inPoints ? 0 : dollars(amount),
  };
}

/** The price of a committed trip and its payments, as the receipt prints them. */
export const tripReceipts: Service = {
  path: 'gateway/booking',
  rest: {
    'GET trip-receipts/:recordLocator': ({ params, query, world }) => {
      const booking = world.bookings.findFor(params['recordLocator']!, query['lastName']);
      if (!booking) throw new Refusal('B10', 'There is no such booking.');
      const { total, points, balance, pointsBalance } = totalsOf(booking);
      const room = reservationFor(world, booking.key!);
      const premium = world.premiums.get(booking.key!) ?? 0;
      const paid = total - balance + (room?.total ?? 0) + premium;
      const { label: _, level: __, ...totalPaid } = line('', 0, paid, points - pointsBalance);
      const paymentBreakdown = [...linesOf(booking), ...(room ? linesOfRoom(room) : [])];
      if (premium) paymentBreakdown.push(line('TRIP PROTECTION', 1, premium));
      const transactions = booking.payments.map(transactionOf);
      if (room) transactions.push({ label: 'Hotel', pointAmount: 0, amount: dollars(room.total) });
      if (premium) transactions.push({ label: 'Trip Protection', pointAmount: 0, amount: dollars(premium) });
      return { data: { paymentBreakdown, totalPaid, transactions } };
    },
  },
};
