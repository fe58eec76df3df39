import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking } from '../world/booking';
import type { BundleCode } from '../world/bundles';
import { bundleServices } from '../world/bundles';
import { joinRentals, markCancelled } from '../world/rental-cars';
import { writeNote } from '../world/special-services';
import { bookingForm, committedForm } from './booking-form';
import { sellTrip } from './booking-trips';
import { setInfant } from './guest-details';
import { bookingOf } from './session-booking';
import { sessionOf } from './session-of';

/** The session's booking, which every change requests in the same document. */
const booking = (_: Wire, call: Call) => {
  const { booking: current } = sessionOf(call);
  return current ? bookingForm(current) : null;
};

function findBooking({ recordLocator, lastName }: Wire, { world }: Call): Booking {
  const found = world.bookings.findFor(recordLocator, lastName);
  // Without a code, this counts as an answer rather than a failure: the app says that there is no such booking.
  if (!found) throw new Refusal('', 'nsk-server:Booking:NotFound');
  return found;
}

function retrieve({ request }: Wire, call: Call) {
  const session = sessionOf(call);
  session.booking = structuredClone(findBooking(request, call));
  markCancelled(session.order?.rentals);
  return bookingForm(session.booking);
}

function bundleSsrs({ query: { bundleCode } }: { query: { bundleCode: string } }) {
  const services = bundleServices[bundleCode as BundleCode] ?? [];
  return {
    values: services.map((ssrCode, i) => ({
      amounts: [{ amount: 0, ssrNumber: i + 1 }],
      bundleCode,
      bundleSsrType: 'Included',
      ssrCode,
      discountPercent: 100,
      currencyCode: 'USD',
      isFeeWaived: true,
      ssrNumber: i + 1,
      upgradeFromSsrCode: null,
    })),
  };
}

/** The price of a carry-on bag that is bought separately, by travel time. */
function bagPrice({ body }: Call) {
  const inputs = body['inputParameters'] as { code: string; values: unknown[] }[];
  const minutes = Number(inputs.find(({ code }) => code === 'JourneyTravelTime')?.values[0] ?? 0);
  return { data: [{ productReference: 'COB-WMIB', code: 'COB', price: 35 + 5 * Math.floor(minutes / 140), currencyCode: 'USD' }] };
}

/** The reservation system's sessions and the bookings in them. */
export const reservationSystem: Service = {
  path: 'gateway/digital-api/external/api',
  listsErrors: true,
  rest: {
    'POST auth/v1/token/anonymous': ({ world }) => {
      const { token, expires } = world.sessions.start();
      return { data: { token, expires } };
    },
    'PUT nsk/v1/booking/addons/sync': (call) => {
      const { booking, order } = sessionOf(call);
      if (booking && order) booking.rentals = joinRentals(booking.rentals, order);
      return {};
    },
    'POST apo/v1/pricing': bagPrice,
  },
  operations: {
    bookingReset: {
      bookingReset: (_, call) => {
        const session = sessionOf(call);
        delete session.booking;
        markCancelled(session.order?.rentals);
        return true;
      },
    },
    bookingFromState: { booking },
    bookingRetrieve: { bookingRetrievev3: retrieve },
    bookingGet: { bookingsv2: ({ request }: Wire, call) => committedForm(findBooking(request, call)) },
    bookings: { bookingsv2: ({ request }: Wire, call) => committedForm(findBooking(request, call)) },
    tripCreate: { tripCreatev4: ({ request }: Wire, call) => bookingForm(sellTrip(request, call)) },
    getBundle: { bundleSsrs },
    getBundleBatch: { bundleSsrs },
    updateInfants: {
      passengerInfantSetv3: ({ passengerKey, request }: Wire, call) => setInfant(bookingOf(call), passengerKey, request),
      booking,
    },
    ssrSet: {
      ssrSet: ({ ssrKey, note }: Wire, call) => {
        writeNote(bookingOf(call), ssrKey, note);
        return { note };
      },
      booking,
    },
  },
};
