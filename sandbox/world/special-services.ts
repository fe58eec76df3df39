import type { BookedJourney, Booking, Stay } from './booking';
import { dropFees, scheduleOf } from './booking';
import { clock } from './clock';
import type { Journey } from './schedule';
import { distance } from './stations';

interface SpecialService {
  name: string;
  /** The code of its fee, if that differs from its own. */
  fee?: string;
  /** In cents, for one guest on one journey or one segment. */
  price: (journey: Journey) => number;
  /** Booked separately for each flight. */
  bySegment?: true;
}

const free = () => 0;
const flat = (dollars: number) => () => dollars * 100;
/** Bags cost more on longer flights. */
const byDistance = (dollars: number) => (journey: Journey) => (dollars + 5 * Math.floor(distance(journey.from, journey.to) / 800)) * 100;

const assistance: Record<string, string> = {
  WCOB: 'Wheelchair to stow on board',
  WCMP: 'Manual wheelchair',
  WCBD: 'Wheelchair with a dry-cell battery',
  WCBW: 'Wheelchair with a wet-cell battery',
  WCHS: 'Wheelchair, no stairs',
  WCHC: 'Wheelchair to the seat',
  WCHR: 'Wheelchair to the gate',
  DPNA: 'Airport assistance',
  DEAF: 'Hearing impaired',
  BLND: 'Vision impaired',
  LANG: 'Other language than English',
  PPOC: 'Portable oxygen concentrator',
  MEDA: 'Other medical need',
  SVAN: 'Service animal',
  KID1: 'Car seat',
  KID2: 'Stroller',
};

export const specialServices: Record<string, SpecialService> = {
  COB: { name: 'Carry-on bag', price: byDistance(35) },
  CB1: { name: 'First checked bag', price: byDistance(40) },
  CB2: { name: 'Second checked bag', price: byDistance(50) },
  CB3: { name: 'Third checked bag', price: byDistance(95) },
  PETC: { name: 'Pet in cabin', fee: 'PET', price: flat(80) },
  TQBY: { name: 'Priority boarding', fee: 'PRB', price: flat(15) },
  OFOP: { name: 'Refundable booking', fee: 'OFR', price: byDistance(20) },
  // Only agents sell these two.
  UMNR: { name: 'Unaccompanied minor', price: flat(150) },
  SBLK: { name: 'Expanded space', price: flat(60) },
  ...Object.fromEntries(Object.entries(assistance).map(([code, name]) => [code, { name, price: free }])),
  WIFI: { name: 'Wifi', price: flat(8), bySegment: true },
  PRTY: { name: 'Priority boarding', fee: 'PRB', price: flat(15), bySegment: true },
  // The price is charged for the seat itself.
  PECO: { name: 'Extra legroom seat', price: free, bySegment: true },
  FRST: { name: 'First class seat', price: free, bySegment: true },
};

/** The carry-on and the checked bags. */
export const BAG_CODES = ['COB', 'CB1', 'CB2', 'CB3'];

/** How many pets may fly in one cabin. */
export const PETS_ON_BOARD = 4;

/**
 * Identifies an offer of a service to one guest on a journey or a segment. It contains the price in cents, so that guests are charged what
 * they were shown. A booked service has the same key without a price, for each segment.
 */
export const serviceKey = (flight: string, code: string, guest: string, price?: number) =>
  [flight, code, guest, ...(price === undefined ? [] : [price])].join('~');

interface Asked {
  journey: BookedJourney;
  stays: Stay[];
  code: string;
  guest: string;
  price: number;
}

function readKey(booking: Booking, key: string): Asked | undefined {
  const [flight = '', code = '', guest = '', price = '0'] = key.split('~');
  const journey = booking.journeys.find((each) => each.key === flight || each.stays.some(({ segment }) => segment === flight));
  const stays = journey?.stays.filter((stay) => stay.guest === guest && (journey.key === flight || stay.segment === flight));
  return journey && stays?.length && code in specialServices ? { journey, stays, code, guest, price: Number(price) } : undefined;
}

/**
 * Adds a service to the booking. Returns false if the key matches nothing on it. The key of a booked service has no price, so the service
 * costs what it did in the `committed` booking.
 */
export function addService(booking: Booking, key: string, note: string | null, committed?: Booking): boolean {
  const asked = readKey(booking, key);
  if (!asked) return false;
  const { journey, stays, code, guest, price } = asked;
  removeService(booking, key);
  for (const stay of stays) stay.services.push({ code, note });
  if (price) {
    const feeCode = specialServices[code]!.fee ?? code;
    const segment = scheduleOf(journey).segments.find((each) => each.key === stays[0]!.segment)!;
    booking.guests
      .find((each) => each.key === guest)!
      .fees.push({
        code: feeCode,
        type: 'SsrFee',
        service: code,
        reference: segment.reference,
        createdAt: clock.iso(),
        charges: [{ type: 'ServiceCharge', code: feeCode, amount: price }],
      });
  } else if (key.split('~').length === 3) {
    bringBackFee(booking, asked, committed);
  }
  return true;
}

function bringBackFee(booking: Booking, { journey, stays, code, guest }: Asked, committed?: Booking) {
  const isFor = (segment: string) => !specialServices[code]!.bySegment || stays.some((stay) => stay.segment === segment);
  const references = scheduleOf(journey)
    .segments.filter(({ key }) => isFor(key))
    .map(({ reference }) => reference);
  const feesIn = (each?: Booking) =>
    each?.guests.find(({ key }) => key === guest)?.fees.filter((fee) => fee.service === code && references.includes(fee.reference)) ?? [];
  if (!feesIn(booking).length) booking.guests.find(({ key }) => key === guest)!.fees.push(...structuredClone(feesIn(committed)));
}

/** Removes a service from the booking, and its fee once no segment of the journey has the service any more. */
export function removeService(booking: Booking, key: string): boolean {
  const asked = readKey(booking, key);
  if (!asked) return false;
  const { journey, stays, code, guest } = asked;
  for (const stay of stays) stay.services = stay.services.filter((service) => service.code !== code);
  const { segments } = scheduleOf(journey);
  const left = journey.stays.filter((stay) => stay.guest === guest && stay.services.some((service) => service.code === code));
  const paidFor = (reference: string) => segments.some((segment) => segment.reference === reference);
  const stillHas = (reference: string) => left.some((stay) => segments.find(({ key }) => key === stay.segment)?.reference === reference);
  const isWhole = !specialServices[code]!.bySegment;
  dropFees(
    booking,
    (fee, { key: owner }) =>
      owner === guest && fee.service === code && paidFor(fee.reference) && (isWhole ? !left.length : !stillHas(fee.reference)),
  );
  return true;
}

export function writeNote(booking: Booking, key: string, note: string) {
  const asked = readKey(booking, key);
  for (const service of asked?.stays.flatMap(({ services }) => services) ?? []) if (service.code === asked!.code) service.note = note;
}

export const hasService = (stay: Stay, code: string) => stay.services.some((service) => service.code === code);

/** How many pets these bookings bring into the cabin on one segment. */
export const petsOn = (bookings: readonly Booking[], segment: string) =>
  bookings
    .flatMap(({ journeys }) => journeys.flatMap(({ stays }) => stays))
    .filter((stay) => stay.segment === segment && hasService(stay, 'PETC')).length;
