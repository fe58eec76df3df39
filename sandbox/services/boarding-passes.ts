import type { Call, Service, Wire } from '../kernel/call';
import { Page, Refusal, Status } from '../kernel/call';
import { zipOf } from '../kernel/zip';
import type { BookedJourney, Booking, Guest, Name, Person, Stay } from '../world/booking';
import { scheduleOf } from '../world/booking';
import { cabinOf } from '../world/cabins';
import { operationOf } from '../world/operations';
import type { Segment } from '../world/schedule';
import { chance } from '../world/seed';
import { passesHeldBack } from '../world/special-cases';
import { stationOf } from '../world/stations';
import { daysBetween, localTime, MINUTE } from '../world/time';
import { crossesBorder, designator, identifier } from './flight-forms';
import { notePage } from './page-frame';
import { bookingOf, done } from './session-booking';
import { liveStatus } from './trip-information';

/** A person with a boarding pass: a guest, or the infant on the guest's lap. */
interface Holder {
  segment: Segment;
  stay: Stay;
  guest: Guest;
  person: Person;
}

const GATE_CLOSES = 15;
const zones = { first: 0, legroom: 1, standard: 2 };

function journeyOf(booking: Booking, key: string): BookedJourney {
  const journey = booking.journeys.find((each) => each.key === key);
  if (!journey) throw new Refusal('BP1', 'The booking has no such journey.');
  return journey;
}

/** Everybody who has checked in, flight by flight. A lap infant follows the guest who carries it. */
function holdersOf(booking: Booking, journey: BookedJourney): Holder[] {
  return scheduleOf(journey).segments.flatMap((segment) =>
    booking.guests.flatMap((guest) => {
      const stay = journey.stays.find((each) => each.segment === segment.key && each.guest === guest.key);
      if (!stay?.lift) return [];
      return [guest, guest.infant].flatMap((person) => (person ? [{ segment, stay, guest, person }] : []));
    }),
  );
}

const nameForm = (name: Name | null) => ({ first: name?.first, last: name?.last, middle: name?.middle, suffix: null, title: null });

/** The airline's sequence number for a guest on a flight. */
const sequenceOf = ({ segment, guest, stay }: Holder) => 1 + Math.floor(150 * chance('sequence', segment.key, guest.key, stay.seat ?? ''));

/** The text of the barcode: one line of fixed-width fields, as all airlines print it. */
function barCodeOf(holder: Holder, locator = '') {
  const { segment, stay, person } = holder;
  const name = `${person.name?.last}/${person.name?.first}`.toUpperCase();
  const dayOfYear = 1 + daysBetween(`${designator(segment).departure.slice(0, 4)}-01-01`, designator(segment).departure.slice(0, 10));
  const number = segment.flight.number.padStart(4, '0');
  const seat = (stay.seat ?? '').padStart(4, '0');
  const sequence = String(sequenceOf(holder)).padStart(4, '0');
  return `M1${name.slice(0, 20).padEnd(20)}E${locator.padEnd(7)}${segment.from}${segment.to}Q3 ${number} ${String(dayOfYear).padStart(3, '0')}Y${seat}${sequence} 100`;
}

/** Passes of the newer generation include a proof that the airline has issued them. */
const signed = (text: string) => {
  const proof = Array.from({ length: 8 }, (_, i) => Math.floor(2 ** 32 * chance('proof', text, i)).toString(16)).join('');
  return `${text}^1${proof.length.toString(16)}${proof}`;
};

function passForm(holder: Holder, booking: Booking, isSigned: boolean) {
  const { segment, stay, guest, person } = holder;
  const [leg] = segment.legs;
  const { zone } = stationOf(segment.from);
  const delay = operationOf(leg!).departureDelay;
  const lead = crossesBorder(segment) ? 45 : 30;
  const at = (minutesBefore: number, late = 0) => localTime(segment.departure + (late - minutesBefore) * MINUTE, zone);
  const isLapInfant = person !== guest;
  const seat = cabinOf(segment.flight.aircraft).seats.find((each) => each.designator === stay.seat);
  const barCode = barCodeOf(holder, booking.locator);
  return {
    passenger: {
      barCode: isLapInfant ? '' : isSigned ? signed(barCode) : barCode,
      customerNumber: isLapInfant ? null : guest.customerNumber,
      selecteeString: null,
      dateOfBirth: person.dateOfBirth,
      infant: guest.infant && !isLapInfant ? { gender: guest.infant.gender, name: nameForm(guest.infant.name) } : null,
      name: nameForm(person.name),
    },
    segments: [
      {
        boardingTime: at(lead, delay),
        departureStatus: 'Default',
        gate: liveStatus(leg!).originDetails.gate.estimatedGate ?? '',
        gateCloseTime: at(GATE_CLOSES, delay),
        originalBoardingTime: delay ? at(lead) : null,
        originalGateCloseTime: delay ? at(GATE_CLOSES) : null,
        program: guest.program && { name: guest.program.code, number: guest.program.number },
        designator: designator(segment),
        identifier: identifier(segment),
        legs: segment.legs.map((each) => ({
          bppr: person.documents.some((document) => document['documentTypeCode'] === 'K') ? '3' : '0',
          identifier: identifier(each),
          seat: { designator: isLapInfant ? 'LAP' : (stay.seat ?? '0') },
          boarding: { boardingSequence: sequenceOf(holder), boardingZone: zones[seat?.class ?? 'standard'] },
          designator: designator(each),
        })),
        international: crossesBorder(segment),
      },
    ],
    intlDocsVerified: !!person.verified?.includes('P'),
  };
}

/** Returns passes only for guests who have checked in. */
function passes({ journeyKey }: Wire, call: Call, isSigned = false) {
  const booking = bookingOf(call);
  const held = passesHeldBack[booking.locator ?? ''];
  if (held) throw new Refusal(held.code, held.what);
  const journey = journeyOf(booking, journeyKey);
  return {
    recordLocator: booking.locator,
    currencyCode: 'USD',
    contactPhoneNumber: null,
    boardingPasses: holdersOf(booking, journey).map((holder) => passForm(holder, booking, isSigned)),
    ...done,
  };
}

/** One link for each flight. */
function appleWallet({ input: { journeyKey } }: Wire, call: Call) {
  const { locator, ...booking } = bookingOf(call);
  const { segments } = scheduleOf(journeyOf(booking, journeyKey));
  const links = segments.map(({ key }) => `${call.address}/partners/wallet/${locator}/${journeyKey}/${key}.zip`);
  return { addToWalletLinks: links, ...done };
}

function googleWallet({ input: { journeyKey } }: Wire, call: Call) {
  const { locator } = bookingOf(call);
  return { addToWalletLink: `${call.address}/partners/wallet/save/${locator}/${journeyKey}`, ...done };
}

/** The boarding passes of checked-in guests, on screen and in a phone's wallet, in both generations. */
export const boardingPasses: Service = {
  path: 'gateway/boarding-pass',
  operations: {
    boardingPasses: {
      boardingPasses: (args: Wire, call) => passes(args, call),
      boardingPassesKms: (args: Wire, call) => passes(args, call, true),
    },
    appleWalletPasses: { appleWalletPasses: appleWallet, appleWalletPassesKms: appleWallet },
    googleWalletPasses: { googleWalletPasses: googleWallet, googleWalletPassesKms: googleWallet },
  },
};

/** A pass in the wallet's format, which is a small zip file. */
function passFile({ person, segment }: Holder) {
  const pass = { formatVersion: 1, organizationName: 'Tavro Airways', description: `${segment.from} to ${segment.to}`, boardingPass: {} };
  const content = zipOf([{ name: 'pass.json', content: Buffer.from(JSON.stringify(pass)) }]);
  return { name: `${person.name?.first}-${segment.from}-${segment.to}.pkpass`, content };
}

/** The files and pages behind the wallet links. */
export const walletFiles: Service = {
  path: 'partners/wallet',
  rest: {
    'GET save/:locator/:journeyKey': ({ params }) =>
      new Page(notePage('Google Wallet', 'Tavro Airways', `The boarding passes of trip ${params['locator']} are in your wallet.`)),
    'GET :locator/:journeyKey/:segmentKey.zip': ({ params, world }) => {
      const booking = world.bookings.find(params['locator']);
      if (!booking) throw new Status(404);
      const holders = holdersOf(booking, journeyOf(booking, params['journeyKey']!));
      const files = holders.filter(({ segment }) => segment.key === params['segmentKey']).map(passFile);
      return new Page(zipOf(files), 'application/zip');
    },
  },
};
