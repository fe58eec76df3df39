import type { BookedJourney, Booking } from './booking';
import { scheduleOf } from './booking';
import type { Bookings } from './bookings';
import { clock } from './clock';
import { levels } from './levels';
import type { Member } from './members';
import { referencesOf } from './sale';
import { infantTaxesOf } from './taxes';
import { sumOf } from './totals';

/** What a traveller has paid for a journey, in dollars. */
export interface Spending {
  basePrice: number;
  fareType: string;
  serviceBundleCode?: string | null;
  feeList?: { code?: string | null; type?: string | null; cost: number }[];
}

/** Points per dollar, for the bare fare and for each bundle. */
const perDollar: Record<string, number> = { NO: 1, EZU: 2, BZU: 5, AZU: 5 };
const PER_DOLLAR_OF_EXTRAS = 5;

/** The fee list contains the bundle and the extras with their taxes, which earn no points. */
function basePoints({ basePrice, fareType, serviceBundleCode, feeList = [] }: Spending): number {
  const bundle = serviceBundleCode ?? feeList.find(({ code }) => (code ?? '') in perDollar)?.code;
  const rate = perDollar[fareType === 'NO' ? 'NO' : (bundle ?? '')] ?? 2;
  const earning = feeList.filter(({ type }) => type === 'ServiceCharge');
  return earning.reduce((sum, { code, cost }) => sum + cost * (perDollar[code ?? ''] ?? PER_DOLLAR_OF_EXTRAS), basePrice * rate);
}

export const pointsFor = (spending: Spending, level: number) => Math.round(basePoints(spending) * (1 + levels[level]!.boost));

/**
 * Credits the points for all journeys that have landed since the account was opened, once for each journey, to the member who booked them.
 */
export function creditLandedFlights({ createdAt, customerNumber, points, standing }: Member, bookings: Bookings) {
  const isOwn = ({ contacts }: Booking) => contacts.some((contact) => contact.type === 'B' && contact.customerNumber === customerNumber);
  for (const booking of bookings.all.filter(isOwn)) {
    for (const journey of booking.journeys) {
      const { arrival } = scheduleOf(journey);
      const id = `${booking.locator} ${journey.key}`;
      const isNew = arrival < clock.now() && arrival > Date.parse(createdAt) && !points.ledger.some((each) => each.id === id);
      if (!isNew) continue;
      const earned = pointsFor(spendingOn(booking, journey, customerNumber), standing.level);
      points.earn(earned, booking.locator ?? null, 'Accrual', new Date(arrival), id);
    }
  }
}

/** One fare with its taxes for each type of guest, as in the estimate before the flight, and the booker's own bundle and extras. */
function spendingOn({ guests }: Booking, journey: BookedJourney, customerNumber: string): Spending {
  const types = new Set(guests.map(({ type }) => type));
  const infantTaxes = guests.some(({ infant }) => infant) ? scheduleOf(journey).segments.flatMap(infantTaxesOf) : [];
  const booker = guests.find((guest) => guest.customerNumber === customerNumber);
  const references = referencesOf(journey);
  const fees = booker?.fees.filter(({ reference, inPoints }) => references.includes(reference) && !inPoints) ?? [];
  return {
    basePrice: (sumOf(journey.charges.flat()) * types.size + sumOf(infantTaxes)) / 100,
    fareType: journey.fareClass,
    serviceBundleCode: journey.stays.find(({ guest }) => guest === booker?.key)?.bundle,
    feeList: fees.flatMap(({ charges }) => charges.map(({ code, type, amount }) => ({ code, type, cost: amount / 100 }))),
  };
}
