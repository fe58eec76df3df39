import type { Call, Service, Wire } from '../kernel/call';
import type { Member } from '../world/members';
import { payBack } from '../world/payments';
import { refundForms } from './booking-commits';
import { describe, editGuest, guestOf, loyalMember, personOf } from './guest-details';
import { bookingOf, changed, done } from './session-booking';
import { sessionOf } from './session-of';

/** A guest, or a contact who doesn't fly. */
interface Entry {
  passengerKey?: string;
  isPassenger: boolean;
  primaryContact: boolean;
  loyaltyNumber?: string;
  email?: string | null;
  phone?: string | null;
}

/** A member's own emails go to the address in the profile, not to the one of the login. */
const emailOf = ({ profile: { emails } }: Member) =>
  (emails.find(({ emailType }) => emailType === 'P') ?? emails[0])?.['address'] as string | undefined;

function addPax({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  // Looks up all loyalty numbers before it changes anything.
  const entries = (input.passengers as Entry[]).map((entry) => ({
    entry,
    member: entry.loyaltyNumber ? loyalMember(entry.loyaltyNumber, call) : undefined,
  }));
  for (const { entry, member } of entries) {
    const { isPassenger, passengerKey = '', email = null, phone = null } = entry;
    const details: Wire = member ? { ...entry, ...member.profile, dateOfBirth: member.profile.birthdate } : entry;
    if (isPassenger) {
      const guest = guestOf(booking, passengerKey);
      describe(guest, details);
      guest.customerNumber = member?.customerNumber ?? null;
      guest.program = member ? { code: 'TR', levelCode: null, number: member.programNumber } : null;
      if (email ?? phone)
        guest.addresses = [{ passengerAddressKey: `${guest.key}-contact`, status: 'Contact', emailAddress: email, phone }];
    }
    if (entry.primaryContact) {
      const name = { first: details.firstName, last: details.lastName };
      const contact = { customerNumber: member?.customerNumber ?? null, name, email: email ?? (member && emailOf(member)) ?? null };
      // The signed-in member counts as the booker and earns the points.
      const customerNumber = sessionOf(call).member?.customerNumber ?? contact.customerNumber;
      booking.contacts = [
        { type: 'P', ...contact },
        { type: 'B', ...contact, customerNumber },
      ];
    }
  }
  return changed(booking);
}

function addPassengerDetails({ input }: Wire, call: Call) {
  editGuest(call, bookingOf(call), input.passengerKey, (guest) => describe(personOf(guest, input.isInfant), input));
  return done;
}

/** Removes guests from a trip and refunds them. The app sends no commit after this, so the change is committed here. */
function removePaxV2({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  const leaving = (input.passengerKeys as string[]).map((key) => guestOf(booking, key).key);
  booking.guests = booking.guests.filter(({ key }) => !leaving.includes(key));
  for (const journey of booking.journeys) journey.stays = journey.stays.filter(({ guest }) => !leaving.includes(guest));
  const refunds = payBack(booking, call.world.bookings.find(booking.locator));
  if (booking.locator) call.world.bookings.keep(booking, sessionOf(call).member);
  return { ...changed(booking), refundsBreakdown: { fullBreakdown: refundForms(booking, refunds) } };
}

/** The booking's guests and contacts. */
export const bookingGuests: Service = {
  path: 'gateway/booking',
  operations: { addPax: { addPax }, addPassengerDetails: { addPassengerDetails }, removePaxV2: { removePaxV2 } },
};
