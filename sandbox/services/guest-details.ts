import type { Call, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking, Guest, Person } from '../world/booking';
import { nobody } from '../world/booking';

export function guestOf(booking: Booking, key: string): Guest {
  const guest = booking.guests.find((each) => each.key === key);
  if (!guest) throw new Refusal('B7', 'The booking has no such guest.');
  return guest;
}

/** The guest, or the infant on the guest's lap. */
export function personOf(guest: Guest, infant?: boolean): Person {
  if (!infant) return guest;
  if (!guest.infant) throw new Refusal('B7', 'The guest carries no infant.');
  return guest.infant;
}

/**
 * Changes a guest at once, without a commit: in the committed booking and in every session that has loaded it. A booking that isn't
 * committed yet exists only in its session.
 */
export function editGuest({ world }: Call, booking: Booking, key: string, edit: (guest: Guest) => void) {
  const committed = world.bookings.find(booking.locator);
  const copies = world.sessions.bookings.filter(({ locator }) => !!locator && locator === committed?.locator);
  for (const each of new Set([booking, ...(committed ? [committed] : []), ...copies])) edit(guestOf(each, key));
}

/** A calendar day from "MM/DD/YYYY" or from a date with or without a time. */
const dayOf = (text: string) => text.slice(0, 10).replace(/^(\d\d)\/(\d\d)\/(\d{4})$/, '$3-$1-$2');

interface Document {
  documentTypeCode: string;
  number?: string | null;
  [field: string]: unknown;
}

const daysOf = (document: Document) =>
  Object.fromEntries(
    ['dateOfBirth', 'expirationDate', 'issuedDate'].flatMap((field) => {
      const day = document[field];
      return typeof day === 'string' && day ? [[field, `${dayOf(day)}T00:00:00`]] : [];
    }),
  );

/** Updates a person with the given details and keeps the rest. */
export function describe(person: Person, details: Wire) {
  const { name, firstName, middleName, lastName, gender, dateOfBirth, info, travelDocuments } = details;
  const given = { first: name?.first ?? firstName, middle: name?.middle ?? middleName, last: name?.last ?? lastName };
  const known = Object.fromEntries(Object.entries(given).filter(([, value]) => value !== undefined && value !== null));
  if (Object.keys(known).length) person.name = { first: null, middle: null, last: null, ...person.name, ...known };
  if (gender ?? info?.gender) person.gender = gender ?? info.gender;
  if (dateOfBirth ?? info?.dateOfBirth) person.dateOfBirth = dayOf(dateOfBirth ?? info.dateOfBirth);
  if (info?.nationality) person.nationality = info.nationality;
  if (info?.residentCountry) person.residentCountry = info.residentCountry;
  for (const document of [travelDocuments ?? []].flat() as Document[]) {
    const others = person.documents.filter((each) => each['documentTypeCode'] !== document.documentTypeCode);
    // A document without a number is removed.
    person.documents = document.number === null ? others : [...others, { ...document, ...daysOf(document) }];
  }
}

/** Adds a lap infant to a guest, or updates the one that is already there. */
export function setInfant(booking: Booking, guestKey: string, details: Wire) {
  const guest = guestOf(booking, guestKey);
  if (guest.type === 'CHD') throw new Refusal('MT16', 'A child carries no infant.');
  guest.infant ??= nobody();
  describe(guest.infant, details);
  const { dateOfBirth, gender, name } = guest.infant;
  return { dateOfBirth, gender, name };
}

/** The member behind a loyalty number. */
export function loyalMember(number: string, { world }: Call) {
  const member = world.members.byProgramNumber(number);
  if (!member) throw new Refusal('', 'This Tavry Rewards number is unknown.');
  return member;
}
