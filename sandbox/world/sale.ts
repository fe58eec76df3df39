import type { BookedJourney, Booking, Fee, Stay } from './booking';
import { dropFees, firstSegment, nobody, scheduleOf } from './booking';
import type { BundleCode } from './bundles';
import { bundlePrice, bundlesFor, bundleServices } from './bundles';
import { clock } from './clock';
import type { Quote } from './fare-keys';
import { fareCharges, seatsAtThisPrice } from './fares';
import { isOnSale, isSoldOut } from './offers';
import type { Journey } from './schedule';
import { promotions } from './special-cases';
import { isInternational } from './stations';
import { sumOf, totalsOf } from './totals';

export interface Party {
  types: { type: string; count: number }[];
  infantCount?: number;
}

/** A booking without flights. Its guests have no names yet, and the first of them carry the lap infants. */
export function newBooking({ types, infantCount = 0 }: Party, source: string | null = null): Booking {
  const guests = types.flatMap(({ type, count }) => Array.from({ length: Number(count) }, () => type));
  return {
    version: 0,
    source,
    promotion: null,
    journeys: [],
    guests: guests.map((type, i) => ({
      ...nobody(),
      key: `P${i + 1}`,
      type,
      customerNumber: null,
      program: null,
      infant: i < infantCount && type !== 'CHD' ? nobody() : null,
      addresses: [],
      fees: [],
    })),
    payments: [],
    contacts: [],
  };
}

/** Whether the fare is no longer sold, or has too few seats for the guests. */
export const isGone = ({ journey, fareClass }: Quote, guests: number, now = clock.now()) =>
  !isOnSale(journey, now) || isSoldOut(journey.from, journey.to, journey.date) || seatsAtThisPrice(journey, fareClass) < guests;

/** Whether a journey leaves before the previous one has arrived. */
export function overlap(journeys: readonly Journey[]): boolean {
  const inOrder = [...journeys].sort((a, b) => a.departure - b.departure);
  return inOrder.some((journey, i) => i > 0 && journey.departure < inOrder[i - 1]!.arrival);
}

/** Adds a journey for every guest, at the quoted price. */
export function addJourney(booking: Booking, { journey, fareClass, terms }: Quote) {
  const stays = journey.segments.flatMap(({ key }) =>
    booking.guests.map((guest): Stay => ({ segment: key, guest: guest.key, bundle: null, services: [] })),
  );
  booking.journeys.push({ key: journey.key, fareClass, terms, charges: fareCharges(journey, fareClass, terms), stays });
  booking.journeys.sort((a, b) => firstSegment(a).departure - firstSegment(b).departure);
}

export const referencesOf = (journey: BookedJourney) => scheduleOf(journey).segments.map(({ reference }) => reference);

export function removeJourney(booking: Booking, journey: BookedJourney) {
  const references = referencesOf(journey);
  booking.journeys = booking.journeys.filter((each) => each !== journey);
  dropFees(booking, (fee) => references.includes(fee.reference));
}

/** The class of a journey's fare as other systems know it. */
export const productClassOf = ({ promotion }: Booking, { fareClass }: BookedJourney) =>
  promotions[promotion ?? '']?.isCorporate ? 'BY' : fareClass;

/** The part of a cancelled No Flex fare that the airline keeps. */
const KEPT_PART = 0.5;
const KEPT_CODE = 'NOS';

/** Cancels a journey. Of a No Flex fare, the airline keeps a part of what has been paid, as one fee for the first guest. */
export function cancelJourney(booking: Booking, journey: BookedJourney, isRefundedInFull: boolean) {
  removeJourney(booking, journey);
  const fare = sumOf(journey.charges.flat()) * booking.guests.length;
  const amount = Math.round(KEPT_PART * Math.min(fare, -totalsOf(booking).balance));
  if (productClassOf(booking, journey) !== 'NO' || isRefundedInFull || amount <= 0) return;
  const { fees } = booking.guests[0]!;
  const charge = { type: 'ServiceCharge', code: KEPT_CODE, amount };
  const known = fees.find(({ code }) => code === KEPT_CODE);
  const { reference } = firstSegment(journey);
  if (known) known.charges.push(charge);
  else fees.push({ code: KEPT_CODE, type: 'ServiceFee', service: null, reference, createdAt: clock.iso(), charges: [charge] });
}

/** A flight that is replaced by another one isn't cancelled. */
export const dropCancelFees = (booking: Booking) => dropFees(booking, ({ code }) => code === KEPT_CODE);

export const canHaveBundle = (journey: BookedJourney, code: BundleCode) =>
  journey.fareClass === 'EZ' && bundlesFor(scheduleOf(journey)).includes(code);

function bundleFee(journey: BookedJourney, code: BundleCode, inPoints: boolean): Fee {
  const { from, to, reference } = firstSegment(journey);
  const amount = bundlePrice(scheduleOf(journey), code, journey.terms.inPoints);
  // The price includes the excise, which is also listed on its own for the record.
  const excise = isInternational(from, to) ? 0 : Math.round(amount - amount / 1.075);
  return {
    code,
    type: 'ServiceBundle',
    service: null,
    reference,
    createdAt: clock.iso(),
    charges: [{ type: 'ServiceCharge', code, amount }, ...(excise ? [{ type: 'IncludedTax', code: 'USB', amount: excise }] : [])],
    ...(inPoints && { inPoints }),
  };
}

/** Gives every guest a bundle on a journey, with all its services and in place of the previous bundle, for money or for points. */
export function sellBundle(booking: Booking, journey: BookedJourney, code: BundleCode, inPoints = false) {
  const references = referencesOf(journey);
  // Services that the bundle includes need no fee of their own.
  const isReplaced = ({ type, service }: Fee) => type === 'ServiceBundle' || bundleServices[code].includes(service ?? '');
  dropFees(booking, (fee) => isReplaced(fee) && references.includes(fee.reference));
  for (const stay of journey.stays) {
    const before = stay.bundle ? bundleServices[stay.bundle] : [];
    const kept = stay.services.filter((service) => !before.includes(service.code) && !bundleServices[code].includes(service.code));
    stay.services = [...kept, ...bundleServices[code].map((service) => ({ code: service, note: null }))];
    stay.bundle = code;
    delete stay.isUpgraded;
  }
  for (const guest of booking.guests) guest.fees.push(bundleFee(journey, code, inPoints));
}
