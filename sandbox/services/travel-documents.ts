import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Person } from '../world/booking';
import { scheduleOf } from '../world/booking';
import type { EntryRule } from '../world/entry-rules';
import { entryRulesAt } from '../world/entry-rules';
import { editGuest, guestOf, personOf } from './guest-details';
import { bookingOf, done } from './session-booking';

/** Marks a document as verified, or as no longer valid. */
const mark =
  (isVerified: boolean) =>
  ({ input }: Wire, call: Call) => {
    const { passengerKey, infant, documentTypeCode } = input;
    editGuest(call, bookingOf(call), passengerKey, (guest) => {
      const person = personOf(guest, infant);
      const others = (person.verified ?? []).filter((type) => type !== documentTypeCode);
      person.verified = isVerified ? [...others, documentTypeCode] : others;
    });
    return { success: true, ...done };
  };

function verifiedDocument({ passengerKey, infant, documentTypeCode }: Wire, call: Call) {
  const person = personOf(guestOf(bookingOf(call), passengerKey), infant);
  return { verified: !!person.verified?.includes(documentTypeCode), ...done };
}

/** Which of the guests' documents the airline has verified. */
export const travelDocuments: Service = {
  path: 'gateway/check-in',
  operations: {
    verifyDocument: { verifyDocument: mark(true) },
    invalidateDocument: { invalidateDocument: mark(false) },
    verifiedDocument: { verifiedDocument },
  },
};

const itemForm = ({ key, title, description, links = [] }: EntryRule) => ({
  itemKey: key,
  title,
  description,
  links,
  requiresConfirmation: true,
});

function timaticBookingRequirements({ recordLocator, journeyKey }: Wire, { world }: Call) {
  const booking = world.bookings.find(recordLocator);
  const journey = booking?.journeys.find(({ key }) => key === journeyKey);
  if (!booking || !journey) throw new Refusal('MT8', 'No such journey.');
  const rules = entryRulesAt(scheduleOf(journey).to);
  const resultOf = (key: string, person: Person, parent: string | null) => ({
    passengerKey: key,
    passengerName: [person.name?.first, person.name?.last].filter(Boolean).join(' '),
    isInfant: !!parent,
    parentPassengerKey: parent,
    complianceStatus: 'Conditional',
    items: rules.filter(({ concerns }) => concerns?.(person, !!parent)).map(itemForm),
    ...done,
  });
  return {
    bookingComplianceStatus: 'Conditional',
    sharedItems: rules.filter(({ concerns }) => !concerns).map(itemForm),
    passengerResults: booking.guests.flatMap((guest) => [
      resultOf(guest.key, guest, null),
      ...(guest.infant ? [resultOf(`${guest.key}-infant`, guest.infant, guest.key)] : []),
    ]),
    ...done,
  };
}

/** The destination's entry requirements for each guest. */
export const entryRequirements: Service = {
  path: 'gateway/my-trips',
  operations: { timaticBookingRequirements: { timaticBookingRequirements } },
};
