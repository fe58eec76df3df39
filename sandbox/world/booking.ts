import type { BundleCode } from './bundles';
import type { FareClass, Terms } from './fares';
import type { Rental } from './rental-cars';
import type { Journey, Segment } from './schedule';
import { findJourney, keyAfterMove } from './schedule';
import type { Charge } from './taxes';

/** A reservation. The working copy in a session and the airline's committed record have the same form. */
export interface Booking {
  /** The first commit assigns the confirmation code and the key. */
  locator?: string;
  /** The confirmation code at another airline that flies part of the trip. */
  partnerLocator?: string;
  key?: string;
  bookedAt?: string;
  /** How many times it was committed. */
  version: number;
  /** The agency that sold it. */
  source: string | null;
  /** The agency sold it through its own system, not on the web. */
  byAgency?: true;
  /** Its guests fly only if seats are left. */
  isStandby?: true;
  promotion: string | null;
  /** In order of departure. */
  journeys: BookedJourney[];
  guests: Guest[];
  payments: Payment[];
  /** What banks have declined. Nobody was charged, but the record keeps it. */
  declined?: Payment[];
  contacts: Contact[];
  /** The kinds of changes by the airline that the traveller has already decided about. */
  decided?: string[];
  /** The only choices that the airline offers for its changes. The usual ones when missing. */
  choices?: string[];
  /** The travel waivers that have been used. */
  redeemedWaivers?: string[];
  /** Its guests must acknowledge the rules of conduct. */
  isWatched?: true;
  /** Rental cars, as last copied from the session's order. */
  rentals?: Rental[];
}

export interface BookedJourney {
  key: string;
  fareClass: FareClass;
  terms: Terms;
  /** What each guest pays for each segment. */
  charges: Charge[][];
  /** One for each segment and guest. */
  stays: Stay[];
  /** It has replaced another journey since the last commit, free of charge or for the price difference. */
  moved?: 'free' | 'paid';
  /** Its price has gone up because the trip's other flight was given back or exchanged. */
  isRepriced?: true;
  /** Another airline flies it. */
  byPartner?: true;
  /** How many minutes later than booked it leaves, because the airline has changed the schedule. */
  movedBy?: number;
}

/** A guest's bundle, services and seat on one segment. */
export interface Stay {
  segment: string;
  guest: string;
  bundle: BundleCode | null;
  /** A member has redeemed an upgrade for this bundle. */
  isUpgraded?: true;
  services: BookedService[];
  /** Row and letter. */
  seat?: string;
  /** Missing until the guest has checked in. */
  lift?: 'CheckedIn' | 'Boarded';
}

export interface BookedService {
  code: string;
  note: string | null;
}

export interface Name {
  first: string | null;
  middle: string | null;
  last: string | null;
}

export interface Person {
  name: Name | null;
  gender: string;
  /** A calendar day. */
  dateOfBirth: string | null;
  nationality: string | null;
  residentCountry: string | null;
  documents: Record<string, unknown>[];
  /** The types of documents that the airline has verified: "P" is a passport. */
  verified?: string[];
}

export interface Guest extends Person {
  key: string;
  /** "ADT", "ADC" or "CHD". */
  type: string;
  customerNumber: string | null;
  program: { code: string; levelCode: string | null; number: string } | null;
  /** On this guest's lap. */
  infant: Person | null;
  addresses: Record<string, unknown>[];
  fees: Fee[];
}

export interface Fee {
  code: string;
  /** "SeatFee", "SsrFee" or "ServiceBundle". */
  type: string;
  service: string | null;
  /** The flight that it belongs to, or the first of several. */
  reference: string;
  createdAt: string;
  charges: Charge[];
  /** Paid in points, at one point per cent. */
  inPoints?: true;
}

export interface Payment {
  key: string;
  /** Amounts with "LP" are in points, all others in cents. */
  code: string;
  amount: number;
  account: string | null;
  createdAt: string;
  /** The key of the payment that this one refunds. */
  refunds?: string;
  /** Paid, but not committed yet. */
  pending?: true;
}

export interface Contact {
  type: string;
  customerNumber: string | null;
  name: { first: string | null; last: string | null };
  email: string | null;
}

export const nobody = (): Person => ({
  name: null,
  gender: 'XX',
  dateOfBirth: null,
  nationality: null,
  residentCountry: null,
  documents: [],
});

/** The journey in the timetable that was booked. */
export function scheduleOf({ key }: BookedJourney): Journey {
  const journey = findJourney(key);
  if (!journey) throw new Error(`No journey "${key}"`);
  return journey;
}

export const firstSegment = (journey: BookedJourney): Segment => scheduleOf(journey).segments[0]!;

/** Gives a journey a new time, which its keys contain. The references of its flights stay. */
export function postpone(journey: BookedJourney, minutes: number) {
  journey.key = keyAfterMove(journey.key, minutes);
  journey.movedBy = (journey.movedBy ?? 0) + minutes;
  for (const stay of journey.stays) stay.segment = keyAfterMove(stay.segment, minutes);
}

/** Removes the fees that `isGone` selects from all guests. */
export function dropFees(booking: Booking, isGone: (fee: Fee, guest: Guest) => boolean) {
  for (const guest of booking.guests) guest.fees = guest.fees.filter((fee) => !isGone(fee, guest));
}
