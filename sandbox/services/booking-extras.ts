import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { BookedJourney } from '../world/booking';
import { scheduleOf } from '../world/booking';
import { bundleServices } from '../world/bundles';
import type { Journey, Segment } from '../world/schedule';
import { addService, PETS_ON_BOARD, petsOn, removeService, serviceKey, specialServices } from '../world/special-services';
import { dollars } from './flight-forms';
import { guestOf } from './guest-details';
import { bookingOf, changed, done } from './session-booking';

/** Services that are free for holders of the airline's credit card. */
const perks = ['WIFI', 'PRTY'];

const SEATS_ENOUGH = 99;

interface Offer {
  /** The key of the journey or segment. */
  flight: string;
  code: string;
  guests: string[];
  price: number;
  available?: number;
}

const offerForm = ({ flight, code, guests, price, available = SEATS_ENOUGH }: Offer) => ({
  available,
  name: specialServices[code]!.name,
  passengersAvailability: guests.map((passengerKey) => ({
    key: passengerKey,
    value: { passengerKey, price: dollars(price), ssrKey: serviceKey(flight, code, passengerKey, price) },
  })),
  ssrCode: code,
});

const codesBy = (bySegment: boolean) => Object.keys(specialServices).filter((code) => !!specialServices[code]!.bySegment === bySegment);

/** The services that the guests' bundles include at no extra cost. */
const bundled = ({ key, stays }: BookedJourney, guests: string[]) =>
  Object.keys(specialServices).flatMap((code) => {
    const included = guests.filter((guest) =>
      stays.some((stay) => stay.guest === guest && stay.bundle && bundleServices[stay.bundle].includes(code)),
    );
    return included.length ? [offerForm({ flight: key, code, guests: included, price: 0 })] : [];
  });

function ssrAvailability({ inputSsrAvailability: input }: Wire, call: Call) {
  const booking = bookingOf(call);
  const guests = (input.passengerKeys as string[]).map((key) => guestOf(booking, key).key);
  if (input.ssrAvailabilityMode === 'BundledSsrs') {
    const journeySsrs = booking.journeys.map((journey) => ({ journeyKey: journey.key, ssrs: bundled(journey, guests) }));
    return { journeySsrs, segmentSsrs: [], ...done };
  }
  const journeys = booking.journeys.map(scheduleOf);
  const priceOf = (journey: Journey, code: string) => (input.memberId && perks.includes(code) ? 0 : specialServices[code]!.price(journey));
  // Pets in an unfinished booking don't take up a place yet, but pets on a moved journey do.
  const moved = { ...booking, journeys: booking.journeys.filter((journey) => journey.moved) };
  const petsLeft = (segment: Segment) => Math.max(0, PETS_ON_BOARD - petsOn([...call.world.bookings.all, moved], segment.key));
  const journeyOffer = (journey: Journey, code: string) => {
    const available = code === 'PETC' ? Math.min(...journey.segments.map(petsLeft)) : undefined;
    return offerForm({ flight: journey.key, code, guests, price: priceOf(journey, code), available });
  };
  const segmentOffer = (journey: Journey, segment: Segment, code: string) => {
    return offerForm({ flight: segment.key, code, guests, price: priceOf(journey, code) });
  };
  return {
    journeySsrs: journeys.map((journey) => ({
      journeyKey: journey.key,
      // Once on board, travellers buy wifi for the whole journey.
      ssrs: [...codesBy(false), 'WIFI'].map((code) => journeyOffer(journey, code)),
    })),
    segmentSsrs: journeys.flatMap((journey) =>
      journey.segments.map((segment) => ({
        segmentKey: segment.key,
        ssrs: codesBy(true).map((code) => segmentOffer(journey, segment, code)),
      })),
    ),
    ...done,
  };
}

function addSsr({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  // Adds either all services or none.
  const draft = structuredClone(booking);
  const committed = call.world.bookings.find(booking.locator);
  for (const { ssrKey, note } of input.ssrKeys.keys as { ssrKey: string; note?: string }[]) {
    if (!addService(draft, ssrKey, note ?? null, committed)) throw new Refusal('MT30', 'There is no such service on this booking.');
  }
  const others = call.world.bookings.all.filter(({ locator }) => locator !== booking.locator);
  const segments = draft.journeys.flatMap((journey) => scheduleOf(journey).segments.map(({ key }) => key));
  if (segments.some((key) => petsOn([...others, draft], key) > PETS_ON_BOARD)) throw new Refusal('B45', 'No more pets fit into the cabin.');
  Object.assign(booking, draft);
  return changed(booking);
}

function removeSsr({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  for (const key of input.ssrKeys as string[])
    if (!removeService(booking, key)) throw new Refusal('B23', 'The booking has no such service.');
  return changed(booking);
}

/** Bags, pets, assistance and all other services that guests request. */
export const bookingExtras: Service = {
  path: 'gateway/booking',
  operations: { ssrAvailability: { ssrAvailability }, addSsrs: { addSsr }, removeSsrs: { removeSsr } },
};
