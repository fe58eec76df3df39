import { clock } from './clock';
import type { Terms } from './fares';
import { fareCharges, pointsOf, priceOf } from './fares';
import { isCancelled } from './operations';
import type { Journey } from './schedule';
import { journeysOn } from './schedule';
import { chance } from './seed';
import { neverSoldOut, soldOutRoute } from './special-cases';
import { isInternational } from './stations';
import { HOUR } from './time';

/** One day in forty is sold out, but never on routes that a test or a demonstration relies on. */
export function isSoldOut(from: string, to: string, date: string): boolean {
  const isBetween = (stations: readonly string[]) => stations.includes(from) && stations.includes(to);
  if (isBetween(soldOutRoute.stations)) return date.endsWith(soldOutRoute.dayOfMonth);
  return !isBetween(neverSoldOut.stations) && chance('soldout', from, to, date) < 1 / 40;
}

/** Sales end an hour before departure, or two hours before an international one. */
export const isOnSale = (journey: Journey, now: number) =>
  journey.departure > now + (isInternational(journey.from, journey.to) ? 2 : 1) * HOUR &&
  !journey.segments.some(({ legs }) => legs.some((leg) => isCancelled(leg, now)));

/** The journeys that are on sale for a day. */
export const journeysOnSale = (from: string, to: string, date: string, now = clock.now()): Journey[] =>
  isSoldOut(from, to, date) ? [] : journeysOn(from, to, date).filter((journey) => isOnSale(journey, now));

export interface LowFare {
  journey: Journey;
  /** The total price for one guest, in cents. For a fare in points, only the part that is paid in dollars. */
  price: number;
  points: number;
  /** The part of the price that isn't the fare itself. */
  taxes: number;
}

/** A day's journeys by price, the lowest first. */
export function lowFaresOn(from: string, to: string, date: string, terms: Terms): LowFare[] {
  return journeysOnSale(from, to, date)
    .map((journey) => {
      const charges = fareCharges(journey, 'NO', terms).flat();
      const taxes = charges.filter(({ type }) => !type.startsWith('Fare')).reduce((sum, { amount }) => sum + amount, 0);
      const price = terms.inPoints ? taxes : priceOf(journey, 'NO', terms.quotedOn);
      return { journey, price, taxes, points: pointsOf(journey, terms) };
    })
    .sort((a, b) => (terms.inPoints ? a.points - b.points : a.price - b.price));
}
