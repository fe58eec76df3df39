import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Guest } from '../world/booking';
import { standbyGuests } from '../world/standby';
import { totalsOf } from '../world/totals';
import { searchAddresses } from './address-search';
import { dollars } from './flight-forms';
import { editGuest, guestOf, setInfant } from './guest-details';
import { bookingOf, done } from './session-booking';

function addInfant({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  setInfant(booking, input.passengerKey, input.passengerInfant);
  return { balanceDue: dollars(totalsOf(booking).balance), ...done };
}

function removeInfant({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  guestOf(booking, input.passengerKey).infant = null;
  return { balanceDue: dollars(totalsOf(booking).balance), ...done };
}

function editGuests(call: Call, recordLocator: string, keys: string[], edit: (guest: Guest) => void) {
  const committed = call.world.bookings.find(recordLocator);
  if (!committed) throw new Refusal('MT8', 'No such booking.');
  for (const key of keys) editGuest(call, committed, key, edit);
  return done;
}

const clean = (details: Record<string, unknown>) => Object.fromEntries(Object.entries(details).filter(([, value]) => value !== undefined));

function addPassengerAddress({ input }: Wire, call: Call) {
  const address = { ...clean(input.addressDetails), passengerAddressKey: crypto.randomUUID() };
  return editGuests(call, input.recordLocator, [input.passengerKey], (guest) => guest.addresses.push({ ...address }));
}

function updatePassengerAddress({ input }: Wire, call: Call) {
  return editGuests(call, input.recordLocator, [input.passengerKey], (guest) => {
    const address = guest.addresses.find((each) => each['passengerAddressKey'] === input.addressKey);
    if (!address) throw new Refusal('MT13', 'The guest has no such address.');
    Object.assign(address, clean(input.addressDetails));
  });
}

/** Each guest has one address of a kind: changes the existing one, or adds it. */
function upsertPassengerAddress({ input }: Wire, call: Call) {
  const details = clean(input.addressDetails);
  const passengerAddressKey = crypto.randomUUID();
  return editGuests(call, input.recordLocator, input.passengerKeys, (guest) => {
    const address = guest.addresses.find((each) => each['status'] === details['status']);
    if (address) Object.assign(address, details);
    else guest.addresses.push({ ...details, passengerAddressKey });
  });
}

/** Links the account to the guest with the member's name, because the number alone doesn't say which guest is meant. */
function addBookingToLoyaltyGuest({ input: { loyaltyNumber, recordLocator } }: Wire, call: Call) {
  const member = call.world.members.byProgramNumber(loyaltyNumber);
  const guest = call.world.bookings
    .find(recordLocator)
    ?.guests.find(({ name }) => name?.first === member?.firstName && name?.last === member?.lastName);
  if (!member || !guest) throw new Refusal('MT9', 'No guest of the trip has this number.');
  return editGuests(call, recordLocator, [guest.key], (each) => {
    each.customerNumber = member.customerNumber;
    each.program = { code: 'TR', levelCode: null, number: member.programNumber };
  });
}

/** Changes to trips after the purchase. */
export const myTrips: Service = {
  path: 'gateway/my-trips',
  rest: { 'GET api/address-search': searchAddresses },
  operations: {
    addInfant: { addInfant },
    removeInfant: { removeInfant },
    addBookingToLoyaltyGuest: { addBookingToLoyaltyGuest },
    addPassengerAddress: { addPassengerAddress },
    updatePassengerAddress: { updatePassengerAddress },
    upsertPassengerAddress: { upsertPassengerAddress },
    standbyList: { standbyList: ({ legKey }) => ({ list: standbyGuests(legKey), ...done }) },
  },
};
