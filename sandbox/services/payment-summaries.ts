import type { Service } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { BookedJourney, Booking, Fee } from '../world/booking';
import { firstSegment } from '../world/booking';
import { BAG_CODES } from '../world/special-services';
import type { Charge } from '../world/taxes';
import { sumOf, totalsOf } from '../world/totals';
import { dollars } from './flight-forms';
import { bookingOf } from './session-booking';

const isFare = ({ type }: Charge) => type === 'FarePrice' || type.endsWith('Discount');

/** What all guests pay for a journey's fare and for its bundle, or zero without a journey. */
function priceOf(booking: Booking, journey: BookedJourney | undefined, withTaxes: boolean) {
  if (!journey) return { fare: 0, bundle: 0 };
  const { reference } = firstSegment(journey);
  const bundles = booking.guests.flatMap(({ fees }) => fees.filter((fee) => fee.type === 'ServiceBundle' && fee.reference === reference));
  return {
    fare: booking.guests.length * sumOf(journey.charges.flat().filter((charge) => withTaxes || isFare(charge))),
    bundle: sumOfFees(bundles),
  };
}

const sumOfFees = (fees: readonly Fee[]) => fees.filter(({ inPoints }) => !inPoints).reduce((sum, fee) => sum + sumOf(fee.charges), 0);

/** How much more each journey costs than before, whether it was kept, replaced or removed. */
function journeyLines(now: Booking, before: Booking) {
  const isIn = ({ journeys }: Booking, journey?: BookedJourney) => journeys.find(({ key }) => key === journey?.key);
  return Array.from({ length: Math.max(now.journeys.length, before.journeys.length) }).flatMap((_, journeyIndex) => {
    const old = before.journeys[journeyIndex];
    const kept = isIn(now, old);
    const added = isIn(before, now.journeys[journeyIndex]) ? undefined : now.journeys[journeyIndex];
    // The price difference for another flight includes taxes.
    const [price, earlier] = [priceOf(now, kept ?? added, !!added), priceOf(before, old, !!added)];
    const isExchange = added?.moved === 'free';
    const line = (type: string, cents: number) => ({
      journeyIndex,
      type,
      isExchange,
      totalAmount: dollars(cents),
      perPassengerAmount: dollars(Math.round(cents / now.guests.length)),
      details: null,
    });
    if (isExchange) return [line('exchange', price.fare + price.bundle - earlier.fare - earlier.bundle)];
    return [
      line(kept ? 'reprice_adjustment' : 'fare_difference', price.fare - earlier.fare),
      line('bundle_difference', price.bundle - earlier.bundle),
    ].filter(({ totalAmount }) => totalAmount);
  });
}

/** How much more seats, bags and extras cost than before, for the whole booking. */
function otherLines(now: Booking, before: Booking) {
  const kinds: [string, (fee: Fee) => boolean][] = [
    ['seat_changes', ({ type }) => type === 'SeatFee'],
    ['bag_changes', ({ code }) => BAG_CODES.includes(code)],
    ['extras_changes', ({ type, code }) => type === 'SsrFee' && !BAG_CODES.includes(code)],
  ];
  const [feesNow, feesBefore] = [now, before].map(({ guests }) => guests.flatMap(({ fees }) => fees)) as [Fee[], Fee[]];
  return kinds
    .map(([, isMeant]) => sumOfFees(feesNow.filter(isMeant)) - sumOfFees(feesBefore.filter(isMeant)))
    .map((cents, i) => ({ type: kinds[i]![0], isExchange: false, totalAmount: dollars(cents), perPassengerAmount: null, details: null }))
    .filter(({ totalAmount }) => totalAmount);
}

const taxesOf = ({ guests, journeys }: Booking) =>
  journeys
    .flatMap(({ charges }) => charges.flat().filter((charge) => !isFare(charge) && charge.type !== 'FarePoints'))
    .map((charge) => ({
      ...charge,
      amount: charge.amount * guests.length,
    }));

/** What the changes in a session cost: the price of its booking minus that of the committed one. */
export const paymentSummaries: Service = {
  path: 'gateway/booking',
  rest: {
    'GET payment-summaries/:locator': (call) => {
      const now = bookingOf({ ...call, token: call.headers['x-navitaire-token'] });
      const before = call.world.bookings.find(call.params['locator']);
      if (!before || now.locator !== before.locator) throw new Refusal('NV1', 'The session holds another booking.');
      const total = totalsOf(now).total - totalsOf(before).total;
      const charges = new Map<string, { code: string; type: string; amount: number }>();
      for (const [sign, booking] of [
        [1, now],
        [-1, before],
      ] as const)
        for (const { code, type, amount } of taxesOf(booking))
          charges.set(code, { code, type, amount: (charges.get(code)?.amount ?? 0) + sign * amount });
      const taxes = [...charges.values()].filter(({ amount }) => amount);
      const taxTotal = taxes.reduce((sum, { amount }) => sum + amount, 0);
      return {
        data: {
          lineItems: [...journeyLines(now, before), ...otherLines(now, before)],
          subtotal: dollars(total - taxTotal),
          taxesAndFeesTotal: dollars(taxTotal),
          taxesAndFeesCharges: taxes.map((charge) => ({ ...charge, amount: dollars(charge.amount) })),
          total: dollars(total),
        },
      };
    },
  },
};
