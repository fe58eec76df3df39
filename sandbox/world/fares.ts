import type { Journey } from './schedule';
import { between, chance } from './seed';
import { distance, isInternational } from './stations';
import type { Charge } from './taxes';
import { taxesOf } from './taxes';
import { daysBetween, weekday } from './time';

/** "NO" is the bare fare, "EZ" the one that bundles are added to. */
export type FareClass = 'NO' | 'EZ';

/** The terms on which a fare was quoted. It keeps the price of that day. */
export interface Terms {
  quotedOn: string;
  inPoints: boolean;
  /** Holders of the airline's credit card pay a tenth fewer points. */
  forCardholder: boolean;
}

/** Charged for sales on the web, whatever the fare. */
const CARRIER_CHARGE = 1200;
const EXCISE = 0.075;
const weekdayFactors = [1.2, 1.05, 0.9, 0.9, 1.05, 1.2, 0.95];

const isHighSeason = (date: string) => /-(03-[123]|06-[23]|07|08-[01]|11-2|12-(1[89]|2|3))/.test(date) || date.slice(5) < '01-04';

const leadFactor = (days: number) => (days < 3 ? 1.5 : days < 7 ? 1.3 : days < 14 ? 1.12 : days > 60 ? 0.92 : 1);

const sum = (charges: readonly Charge[]) => charges.reduce((total, { amount }) => total + amount, 0);

/** The total price for one guest without a bundle, in cents but rounded to whole dollars. */
function lowestPrice(journey: Journey, quotedOn: string): number {
  const miles = distance(journey.from, journey.to);
  const usual = 34 + miles * 0.058 + (isInternational(journey.from, journey.to) ? 45 : 0);
  const demand =
    weekdayFactors[weekday(journey.date)]! *
    (isHighSeason(journey.date) ? 1.25 : 1) *
    leadFactor(daysBetween(quotedOn, journey.date)) *
    between(0.9, 1.1, 'day', journey.from, journey.to, journey.date) *
    between(0.85, 1.3, 'fare', journey.key);
  const fixed = journey.segments.flatMap((segment, i) => taxesOf(segment, i === 0));
  return Math.max(Math.round(usual * demand) * 100, Math.ceil((sum(fixed) + CARRIER_CHARGE + 2000) / 100) * 100);
}

/** How much more "EZ" costs than "NO", for one guest in cents. */
export const flexPrice = (journey: Journey) => (15 + Math.round(distance(journey.from, journey.to) / 200)) * 100;

/** The total price for one guest, in cents. */
export const priceOf = (journey: Journey, fareClass: FareClass, quotedOn: string) =>
  lowestPrice(journey, quotedOn) + (fareClass === 'EZ' ? flexPrice(journey) : 0);

/** A journey's price in points, for one guest. Taxes are still paid in dollars. */
export function pointsOf(journey: Journey, terms: Terms): number {
  const points = Math.max(20, Math.round(lowestPrice(journey, terms.quotedOn) / 100)) * 100 - 1000;
  return terms.forCardholder ? (points * 9) / 10 : points;
}

/** Splits cents by weight. The last part includes the rounding difference. */
function share(total: number, weights: number[]): number[] {
  const all = weights.reduce((a, b) => a + b, 0);
  const parts = weights.map((weight) => Math.floor((total * weight) / all));
  parts[parts.length - 1]! += total - parts.reduce((a, b) => a + b, 0);
  return parts;
}

function awardCharges(journey: Journey, terms: Terms): Charge[][] {
  return journey.segments.map((segment, i) => [
    { type: 'FarePrice', code: '', amount: 0 },
    { type: 'FarePoints', code: '', amount: i === 0 ? pointsOf(journey, terms) : 0 },
    ...taxesOf(segment, i === 0).filter(({ code }) => code !== 'XF' && code !== 'ZP'),
  ]);
}

/** What one guest pays for each segment of a journey, line by line. */
export function fareCharges(journey: Journey, fareClass: FareClass, terms: Terms): Charge[][] {
  if (terms.inPoints) return awardCharges(journey, terms);
  const taxes = journey.segments.map((segment, i) => taxesOf(segment, i === 0));
  const beforeTaxes = priceOf(journey, fareClass, terms.quotedOn) - sum(taxes.flat()) - CARRIER_CHARGE;
  // International fares have a fixed tax instead of the excise.
  const domestic = !isInternational(journey.from, journey.to);
  const fare = domestic ? Math.round(beforeTaxes / (1 + EXCISE)) : beforeTaxes;
  const miles = journey.segments.map(({ from, to }) => distance(from, to));
  const fares = share(fare, miles);
  const excise = share(beforeTaxes - fare, miles);
  return taxes.map((segmentTaxes, i) => [
    { type: 'FarePrice', code: '', amount: fares[i]! },
    ...(domestic ? [{ type: 'Tax', code: 'US', amount: excise[i]! }] : []),
    ...segmentTaxes,
    ...(i === 0 ? [{ type: 'TravelFee', code: 'TDC', amount: CARRIER_CHARGE }] : []),
  ]);
}

/** How many seats are left at a journey's price, regardless of the free seats in the cabin. Always enough for a family of four. */
export const seatsAtThisPrice = (journey: Journey, fareClass: FareClass) =>
  chance('few', journey.key) < 0.25
    ? 4 + Math.floor(6 * chance('left', fareClass, journey.key))
    : 10 + Math.floor(30 * chance('left', fareClass, journey.key));
