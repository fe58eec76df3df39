import type { Call, Service, Wire } from '../kernel/call';
import { Refusal, Status } from '../kernel/call';
import type { BookedJourney, Booking } from '../world/booking';
import { scheduleOf } from '../world/booking';
import { bundlePrice, bundlesFor, isBundle } from '../world/bundles';
import { canHaveBundle, sellBundle } from '../world/sale';
import type { SeatGroup } from '../world/seats';
import { seatPrice, stayOf } from '../world/seats';
import { specialServices } from '../world/special-services';
import { sellsInPoints } from './booking-trips';
import { dollars } from './flight-forms';
import { memberOf } from './member-of';
import { bookingOf, done } from './session-booking';

/** What a guest would pay for each extra that can still be added to a journey, in dollars. Extras that aren't available have no price. */
function pricesOf(booking: Booking, journey: BookedJourney): Record<string, number> {
  const schedule = scheduleOf(journey);
  const [first] = booking.guests;
  const seat = (group: SeatGroup) =>
    schedule.segments.reduce((sum, segment) => sum + seatPrice(booking, stayOf(journey, segment, first!.key)!, segment, group), 0);
  const bundle = journey.stays[0]?.bundle;
  const bundles = bundlesFor(schedule);
  const inCents = {
    'carry-on': specialServices['COB']!.price(schedule),
    'checked-bag': specialServices['CB1']!.price(schedule),
    ...(bundles.includes('AZU') && { velmar: seat(1) }),
    'extra-legroom': seat(2),
    ...(canHaveBundle(journey, 'BZU') && {
      bzu: Math.max(0, bundlePrice(schedule, 'BZU', false) - (bundle ? bundlePrice(schedule, bundle, false) : 0)),
    }),
  };
  return Object.fromEntries(Object.entries(inCents).map(([code, cents]) => [code, dollars(cents)]));
}

function journeyOf(booking: Booking | undefined, key: string): BookedJourney {
  const journey = booking?.journeys.find((each) => each.key === key);
  if (!journey) throw new Refusal('MT8', 'The booking has no such journey.');
  return journey;
}

function offerCardInfo({ recordLocator, journeyKeys }: Wire, { world }: Call) {
  const booking = world.bookings.find(recordLocator);
  const journeyOffers = (journeyKeys as string[]).map((journeyKey) => ({
    journeyKey,
    offers: Object.entries(pricesOf(booking!, journeyOf(booking, journeyKey))).map(([code, price]) => ({ code, price })),
  }));
  return { journeyOffers, ...done };
}

/** Upgrades only the session's booking, until the change is paid and committed. */
function bundleUpgrade({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  for (const { journeyKey, bundleCode } of input.upgrades as { journeyKey: string; bundleCode: string }[]) {
    const journey = journeyOf(booking, journeyKey);
    if (!isBundle(bundleCode) || !canHaveBundle(journey, bundleCode)) throw new Refusal('MT34', 'The journey has no such bundle.');
    sellBundle(booking, journey, bundleCode, sellsInPoints(journey, call));
  }
  return done;
}

/** The texts of the temptation service's offers. */
const texts = {
  bzu: {
    type: 'bundles',
    code: 'BZU',
    subtitle: 'QIRER BUNDLE',
    title: 'More room, more bags',
    body: ['Extra legroom seat', 'One checked bag', 'Free Wi-Fi'],
  },
  'extra-legroom': {
    type: 'seats',
    code: 'PECO',
    subtitle: 'EXTRA LEGROOM',
    title: 'Stretch out',
    body: 'Five more inches for your knees.',
  },
  'checked-bag': {
    type: 'bags',
    code: 'CB1',
    subtitle: 'CHECKED BAG',
    name: 'Checked bag',
    description: 'Up to 50 lbs, dropped at check-in.',
  },
};

/** Offers chosen for this traveller, the most promising first. */
function evaluate(call: Call) {
  memberOf(call);
  const { pnr, scopeKey } = call.query;
  const booking = call.world.bookings.find(pnr);
  const journey = booking?.journeys.find(({ key }) => key === scopeKey);
  if (!journey) throw new Status(404, { errorCode: 'TE4', errorMessage: 'There is no such trip.' });
  const prices = pricesOf(booking!, journey);
  const offers = Object.entries(texts).map(([name, text]) => ({ ...text, price: prices[name] }));
  return { data: { offers: offers.filter(({ price }) => price) } };
}

/** Extras for a trip that is already booked. */
export const tripOffers: Service = {
  path: 'gateway/my-trips',
  operations: { offerCardInfo: { offerCardInfo }, bundleUpgrade: { bundleUpgrade } },
};

export const temptation: Service = { path: 'gateway/temptation', rest: { 'GET offers': evaluate } };
