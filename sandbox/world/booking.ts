import type { BundleCode } from './bundles';
import type { FareClass, Terms } from './fares';
import type { Rental } from './rental-cars';
import type { Journey, Segment } from './schedule';
import { findJourney } from './schedule';
import type { Charge } from './taxes';

/** A reservation, in a session's hands or as the airline keeps it: the same record on both sides of a commit. */
export interface Booking {
  /** The confirmation code and the key come with the first commit. */
  locator?: string;
  /** The code under which another airline that flies a part of it keeps it. */
  partnerLocator?: string;
  key?: string;
  bookedAt?: string;
  /** How many commits it has seen. */
  version: number;
  /** The agency that sells it. */
  source: string | null;
  promotion: string | null;
  /** In order of departure. */
  journeys: BookedJourney[];
  guests: Guest[];
  payments: Payment[];
  contacts: Contact[];
  /** The kinds of cases that the traveller has decided about. */
  decided?: string[];
  /** What alone the airline leaves to decide about them; without it the usual. */
  choices?: string[];
  /** The travel waivers that are used up. */
  redeemedWaivers?: string[];
  /** Its guests have to acknowledge how they must behave. */
  isWatched?: true;
  /** Rental cars, as the session's order last came to the booking. */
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
  /** It took another one's place since the last commit: for nothing, or for what it costs more. */
  moved?: 'free' | 'paid';
  /** It costs more since it was left alone. */
  isRepriced?: true;
  /** Another airline flies it. */
  byPartner?: true;
  /** What was booked, where the airline has changed the times since: how many minutes earlier than now it would have left. */
  movedBy?: number;
}

/** What a guest has on one segment. */
export interface Stay {
  segment: string;
  guest: string;
  bundle: BundleCode | null;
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
  /** The types of documents that the airline has found good: "P" is a passport. */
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
  /** The flight that it belongs to; of several the first. */
  reference: string;
  createdAt: string;
  charges: Charge[];
  /** Paid in points, one for each cent. */
  inPoints?: true;
}

export interface Payment {
  key: string;
  /** "LP" is paid in points, everything else in cents. */
  code: string;
  amount: number;
  account: string | null;
  createdAt: string;
  /** The payment that this one gives back. */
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

/** What the timetable says about a booked journey. */
export function scheduleOf({ key }: BookedJourney): Journey {
  const journey = findJourney(key);
  if (!journey) throw new Error(`No journey "${key}"`);
  return journey;
}

export const firstSegment = (journey: BookedJourney): Segment => scheduleOf(journey).segments[0]!;

/** Takes a guest's fees away; whoever wrote them says which. */
export function dropFees(booking: Booking, isGone: (fee: Fee, guest: Guest) => boolean) {
  for (const guest of booking.guests) guest.fees = guest.fees.filter((fee) => !isGone(fee, guest));
}
