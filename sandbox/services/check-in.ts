import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking, Stay } from '../world/booking';
import { checkInRefusals } from '../world/special-cases';
import { done } from './session-booking';

/** Changes the committed booking at once, without a commit, and its copy in every session. */
function edit({ world }: Call, locator: string, change: (booking: Booking) => void) {
  const committed = world.bookings.find(locator);
  if (!committed) throw new Refusal('C1', 'No such booking.');
  const copies = world.sessions.bookings.filter((booking) => booking.locator === committed.locator);
  for (const booking of [committed, ...copies]) change(booking);
  return done;
}

function takeIn(call: Call, locator: string, isMeant: (journeyKey: string, stay: Stay) => boolean) {
  const refusal = checkInRefusals[locator];
  if (refusal) throw new Refusal(refusal.code, refusal.what);
  const committed = call.world.bookings.find(locator);
  if (!committed?.journeys.some(({ key, stays }) => stays.some((stay) => isMeant(key, stay)))) throw new Refusal('C2', 'No such flight.');
  return edit(call, locator, ({ journeys }) => {
    for (const { key, stays } of journeys) for (const stay of stays) if (isMeant(key, stay)) stay.lift ??= 'CheckedIn';
  });
}

const checkin = ({ input: { recordLocator, journeyKey } }: Wire, call: Call) => takeIn(call, recordLocator, (key) => key === journeyKey);

const checkinBySegment = ({ input: { recordLocator, segmentKey } }: Wire, call: Call) =>
  takeIn(call, recordLocator, (_, { segment }) => segment === segmentKey);

function unCheckinPax({ input: { recordLocator, journeyKeys, passengerKeys } }: Wire, call: Call) {
  const committed = call.world.bookings.find(recordLocator);
  if (!committed?.journeys.some(({ key }) => journeyKeys.includes(key))) throw new Refusal('C2', 'No such flight.');
  return edit(call, recordLocator, ({ journeys }) => {
    for (const { key, stays } of journeys)
      for (const stay of stays) if (journeyKeys.includes(key) && passengerKeys.includes(stay.guest)) delete stay.lift;
  });
}

/** Checks guests in, and undoes a check-in. */
export const checkIn: Service = {
  path: 'gateway/check-in',
  operations: {
    checkin: { checkin },
    checkinBySegment: { checkinBySegment },
    unCheckin: { unCheckinPax },
    removeBookingFromWatchlist: {
      removeBookingFromWatchlist: ({ input }, call) => edit(call, input.recordLocator, (booking) => delete booking.isWatched),
    },
  },
};

/** Records where guests were when they checked in. */
export const checkInPlaces: Service = {
  path: 'gateway/booking',
  operations: { recordLocation: { recordLocation: () => done } },
};
