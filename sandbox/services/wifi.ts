import type { Call, Field, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking } from '../world/booking';
import { scheduleOf } from '../world/booking';
import { hasService } from '../world/special-services';
import { totalsOf } from '../world/totals';
import { memberOf } from './member-of';
import { done } from './session-booking';

/** Whether wifi on this leg has been booked and paid for. Free wifi is granted by the sponsor's page instead. */
function isPaid(booking: Booking, legKey: string) {
  const journey = booking.journeys.find((each) => scheduleOf(each).segments.some(({ legs }) => legs.some(({ key }) => key === legKey)));
  const references = journey && scheduleOf(journey).segments.map(({ reference }) => reference);
  const hasFee = booking.guests.some(({ fees }) => fees.some((fee) => fee.service === 'WIFI' && references?.includes(fee.reference)));
  return !!journey?.stays.some((stay) => hasService(stay, 'WIFI')) && hasFee && totalsOf(booking).balance <= 0;
}

/** Gives this device access if it is the one on board. */
function open({ world }: Call, { deviceId, tripId }: Wire) {
  const { onBoard } = world;
  if (onBoard.device?.deviceGuid !== deviceId || onBoard.flight?.flightId !== tripId)
    throw new Refusal('WF1', 'No such device on this flight.');
  onBoard.grant('QzvPedPremium');
  return done;
}

function openFor(call: Call, booking: Booking | undefined, input: Wire) {
  if (!booking) throw new Refusal('WF2', 'No such booking.');
  if (!call.world.onBoard.hasEmployee && !isPaid(booking, input.legKey))
    throw new Refusal('WF3', 'The booking has no wifi on this flight.');
  return open(call, input);
}

const forGuests: Field = ({ input }, call) => {
  memberOf(call);
  return openFor(call, call.world.bookings.find(input.recordLocator), input);
};

const forEmployees: Field = ({ input }, call) => {
  if (!memberOf(call).employeeId) throw new Refusal('WF4', 'The member is no employee.');
  return open(call, input);
};

const forCharters: Field = ({ input }, call) => {
  if (!call.world.onBoard.isCharter || !input.vehicleId) throw new Refusal('WF5', 'This is no charter flight.');
  return open(call, input);
};

/** Gives devices on board access to the internet. All operations except the check for a connection share one address. */
export const wifi: Service = {
  path: 'gateway/wifi',
  operations: {
    availabilityStatus: { availabilityStatus: ({}, { world }) => ({ available: world.onBoard.isLinked, ...done }) },
    guestWifiAccess: { guestWifiAccess: forGuests },
    GuestWifiAccessPublic: {
      guestWifiAccessPublic: ({ input }, call) => openFor(call, call.world.bookings.findFor(input.recordLocator, input.lastName), input),
    },
    EmployeeWifiAccess: { employeeWifiAccess: forEmployees },
    CharterWifiAccess: { charterWifiAccess: forCharters },
    PremiumWifiOverrideAccess: { premiumWifiOverrideAccess: ({ input }, call) => open(call, input) },
    employeeEligibility: {
      employeeEligibility: (_, call) => {
        memberOf(call);
        return { employeeOnBooking: call.world.onBoard.hasEmployee, ...done };
      },
    },
  },
};
