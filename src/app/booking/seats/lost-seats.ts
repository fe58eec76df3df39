import type { Booking, Journey, Segment } from '../../core/model/booking/booking';
import { escapeHtml } from '../../ui/modal/escape-html';

/** Who had a seat before a flight change, and who of them needs a new one on this flight. */
interface SeatedBefore {
  segment: Segment;
  seated: readonly string[];
  lost: readonly string[];
}

const seatsOn = ({ passengerSegment }: Segment) =>
  passengerSegment.flatMap(({ value: { passengerKey, seats } }) =>
    (seats ?? []).map(({ unitDesignator }) => ({ passengerKey, unitDesignator })),
  );

function compareSeats(before: Journey, now: Journey): SeatedBefore[] {
  return now.segments.map((segment, i) => {
    const old = before.segments[i];
    const held = seatsOn(segment);
    // An additional flight has no seats yet, so everybody who had one on the others needs one here.
    const seats = old ? seatsOn(old) : before.segments.flatMap(seatsOn);
    const isHeld = (seat: (typeof seats)[number]) =>
      !!old && held.some((each) => each.passengerKey === seat.passengerKey && each.unitDesignator === seat.unitDesignator);
    const guestsOf = (some: typeof seats) => [...new Set(some.map(({ passengerKey }) => passengerKey))];
    return { segment, seated: guestsOf(seats), lost: guestsOf(seats.filter((seat) => !isHeld(seat))) };
  });
}

/** Whether every guest has the same seats on the new journey as on the old one. */
export const journeySeatsMovedCheck = (before: Journey, now: Journey) => compareSeats(before, now).every(({ lost }) => !lost.length);

/** Leaves out who has another seat on the flight by now. */
function unseated({ segment, seated, lost }: SeatedBefore): SeatedBefore {
  const held = seatsOn(segment).map(({ passengerKey }) => passengerKey);
  return { segment, seated, lost: lost.filter((guest) => !held.includes(guest)) };
}

/**
 * Says as HTML whose seats are lost after a flight change, until all of them have new ones; then it is empty. `names` are the guests' names by
 * their keys. If some guests have seats, it names only the flights and guests that need new ones.
 */
export function lostSeatsText(before: Booking | null, now: Booking, names: ReadonlyMap<string, string>): string {
  const flights = now.journeys.flatMap((journey, i) => {
    const old = before?.journeys[i];
    return old && old.journeyKey !== journey.journeyKey ? compareSeats(old, journey).map(unseated) : [];
  });
  if (before && flights.every(({ lost }) => !lost.length)) return '';
  const isLost = ({ seated, lost }: SeatedBefore) => lost.length === seated.length;
  if (flights.every(isLost)) return 'Your seat selection did not carry over from your prior reservation.';
  const concerned = flights
    .filter(({ lost }) => lost.length)
    .map((flight) => {
      const { origin, destination } = flight.segment.designator;
      const guests = new Intl.ListFormat('en-US').format(flight.lost.map((key) => names.get(key) ?? 'a guest'));
      return `${origin} to ${destination}${isLost(flight) ? '' : ` for ${guests}`}`;
    });
  return escapeHtml(`Some seats did not carry over from your prior reservation: ${concerned.join('; ')}.`);
}
