import type { BookedJourney, Booking, Fee, Stay } from './booking';
import { dropFees, scheduleOf } from './booking';
import type { BundleCode } from './bundles';
import { cabinOf, isTaken } from './cabins';
import type { Quote } from './fare-keys';
import { addJourney, canHaveBundle, referencesOf, sellBundle } from './sale';
import type { Segment } from './schedule';
import { dearAlone } from './special-cases';
import { sumOf } from './totals';

/** What a journey's fare and its bundle cost for one guest. */
function priceOfOne({ guests: [guest] }: Booking, journey: BookedJourney): number {
  const references = referencesOf(journey);
  const bundles = guest?.fees.filter(({ type, reference }) => type === 'ServiceBundle' && references.includes(reference)) ?? [];
  return sumOf([...journey.charges.flat(), ...bundles.flatMap(({ charges }) => charges)]);
}

const isFree = ({ flight, legs }: Segment, designator: string) =>
  cabinOf(flight.aircraft).seats.some((seat) => seat.designator === designator) && !legs.some((leg) => isTaken(leg, designator));

/** Gives the guests the same bundle and services on the new flights, and the same seat if it is free there, too. */
function carryOver(from: BookedJourney, to: BookedJourney) {
  const [before, after] = [from, to].map((journey) => scheduleOf(journey).segments) as [Segment[], Segment[]];
  for (const stay of to.stays) {
    const index = after.findIndex(({ key }) => key === stay.segment);
    const own = from.stays.filter(({ guest }) => guest === stay.guest);
    const old = own.find(({ segment }) => segment === before[index]?.key);
    const { bundle, isUpgraded, services } = (old ?? own[0])!;
    Object.assign(stay, { bundle, isUpgraded, services: structuredClone(services) });
    if (old?.seat && isFree(after[index]!, old.seat)) stay.seat = old.seat;
  }
}

/** Moves the fees to the new flights, and removes those for lost seats. */
function moveFees(booking: Booking, from: BookedJourney, to: BookedJourney) {
  const [before, after] = [from, to].map(referencesOf) as [string[], string[]];
  const { segments } = scheduleOf(to);
  const placeOf = ({ type, reference }: Fee) => (type === 'SeatFee' ? before.indexOf(reference) : 0);
  const hasSeat = (guest: string, place: number) =>
    to.stays.some((stay: Stay) => stay.guest === guest && stay.seat && stay.segment === segments[place]?.key);
  const isMoved = ({ reference }: Fee) => before.includes(reference);
  dropFees(booking, (fee, { key }) => isMoved(fee) && fee.type === 'SeatFee' && !hasSeat(key, placeOf(fee)));
  for (const fee of booking.guests.flatMap(({ fees }) => fees).filter(isMoved)) fee.reference = after[placeOf(fee)]!;
}

/** Replaces a journey with another one. An exchange costs the same as before, any other change at least as much. */
export function moveJourney(booking: Booking, from: BookedJourney, quote: Quote, isExchange: boolean, bundle?: BundleCode) {
  const paid = priceOfOne(booking, from);
  booking.journeys = booking.journeys.filter((journey) => journey !== from);
  addJourney(booking, quote);
  const to = booking.journeys.find(({ key }) => key === quote.journey.key)!;
  carryOver(from, to);
  moveFees(booking, from, to);
  const { segments } = quote.journey;
  const charges = from.charges.length === segments.length ? from.charges : segments.map((_, i) => (i ? [] : from.charges.flat()));
  to.moved = isExchange ? 'free' : 'paid';
  if (isExchange) to.charges = charges;
  if (isExchange) return;
  const booked = to.stays[0]?.bundle;
  const isNew = !!bundle && bundle !== booked && canHaveBundle(to, bundle);
  if (isNew) sellBundle(booking, to, bundle);
  if (priceOfOne(booking, to) >= paid) return;
  to.charges = charges;
  // The guests keep paying for the old fare, which then includes the bundle.
  const references = referencesOf(to);
  if (isNew && !booked) dropFees(booking, ({ type, reference }) => type === 'ServiceBundle' && references.includes(reference));
}

/** On some routes a booked flight costs more once the other one is given back or exchanged. */
export function repriceWhatIsLeft(booking: Booking) {
  const isDear = (station: string) => (dearAlone.stations as readonly string[]).includes(station);
  for (const journey of booking.locator ? booking.journeys : []) {
    const { from, to } = scheduleOf(journey);
    const fare = journey.charges[0]?.find(({ type }) => type === 'FarePrice');
    if (!isDear(from) || !isDear(to) || journey.isRepriced || !fare) continue;
    fare.amount += dearAlone.dollars * 100;
    journey.isRepriced = true;
  }
}
