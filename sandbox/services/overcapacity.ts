import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { fateOf } from '../world/operations';
import type { Journey, Segment } from '../world/schedule';
import { findJourney, journeysOn } from '../world/schedule';
import { bookingWithoutBids } from '../world/special-cases';
import { addDays } from '../world/time';
import type { Leg } from '../world/timetable';
import { designator, identifier, utcTimes } from './flight-forms';
import { done } from './session-booking';

const MOST_OFFERED_A_DAY = 4;

/** The flights that the guests would give up: a whole journey, or one flight of it. */
function flightOf({ journeyKey, segmentKey, dotrezToken }: Record<string, string | undefined>, { world }: Call) {
  if (!world.sessions.find(dotrezToken)) throw new Refusal('OC1', 'The session has expired.');
  const journey = findJourney(journeyKey ?? '');
  if (!journey) throw new Refusal('OC2', 'There is no such flight.');
  const segments = segmentKey ? journey.segments.filter(({ key }) => key === segmentKey) : journey.segments;
  if (!segments.length) throw new Refusal('OC2', 'There is no such flight.');
  const [first, last] = [segments[0]!, segments.at(-1)!];
  return { segments, from: first.from, to: last.to, date: journey.date, departure: first.departure };
}

const isOversold = ({ flight }: Segment) => !!fateOf(flight)?.oversold;

const legForm = (leg: Leg) => ({ designator: designator(leg), legInfo: utcTimes(leg), legKey: leg.key });

const journeyForm = (journey: Journey) => ({
  designator: designator(journey),
  journeyKey: journey.key,
  segments: journey.segments.map((segment) => ({
    designator: designator(segment),
    identifier: identifier(segment),
    legs: segment.legs.map(legForm),
    segmentKey: segment.key,
  })),
  stops: journey.segments.reduce((stops, { legs }) => stops + legs.length, -1),
});

/** Later flights on the same day and the next one that run as planned. */
function alternativeFlights(args: Wire, call: Call) {
  const { from, to, date, departure } = flightOf(args, call);
  const trips = [date, addDays(date, 1)].map((day) => {
    const later = journeysOn(from, to, day).filter((journey) => {
      return journey.departure > departure && journey.segments.every(({ flight }) => !fateOf(flight));
    });
    return {
      date: `${day}T00:00:00`,
      journeysAvailableByMarket: { [`${from}|${to}`]: later.slice(0, MOST_OFFERED_A_DAY).map(journeyForm) },
    };
  });
  return { alternativeFlights: [{ trips }], ...done };
}

function createBid({ input }: Wire, { world }: Call) {
  const { pnr, amountPerSeat, numberOfSeats, desiredFlightJourneyKey, legKeys, journeyKey } = input;
  const booking = world.bookings.find(pnr);
  if (!booking || pnr === bookingWithoutBids.locator) throw new Refusal('OC3', 'No bid is taken for this booking.');
  const isOwnFlight = booking.journeys.some(({ key }) => key === journeyKey);
  const isSound =
    amountPerSeat >= 1 && numberOfSeats === booking.guests.length && legKeys.length > 0 && !!findJourney(desiredFlightJourneyKey);
  if (!isOwnFlight || !isSound) throw new Refusal('OC4', 'The bid is not understood.');
  return { flightBid: { segmentKey: null, ...input, bidStatus: 'Pending' }, ...done };
}

/** Asks guests on an oversold flight how much they want for taking a later one. Who gets it is decided at the gate. */
export const overcapacity: Service = {
  path: 'gateway/overcapacity',
  operations: {
    shouldRequestBids: {
      shouldRequestBids: (args, call) => ({ shouldRequestBids: flightOf(args, call).segments.some(isOversold), ...done }),
    },
    alternativeFlights: { alternativeFlights },
    createBid: { createBid },
  },
};
