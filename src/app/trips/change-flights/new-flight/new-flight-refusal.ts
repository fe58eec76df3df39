import type { Booking } from '../../../core/model/booking/booking';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { isAdult, isInfant, noAdultsOver18 } from '../../../core/model/time/age';

type Flight = Pick<AvailabilityJourney, 'designator'>;

/** A flight chosen to replace a booked one. */
export interface NewFlight {
  flight: AvailabilityJourney;
  isOutbound: boolean;
  committed: Booking;
  isAdjustingJourneyFlags: readonly boolean[];
  /** The newly chosen outbound flight, if that changes too. */
  newOutbound?: Flight;
  /** Whether the traveller could have selected the return flight, too. */
  isReturnSelectable: boolean;
}

/** The page before this one is where travellers select the flights to change. */
export const SELECT_BOTH_FLIGHTS =
  'Your selected outbound flight is after your return flight. To move the whole trip, select both flights.';

/** The message that explains why the flight can't be chosen, or undefined if it can. */
export function newFlightRefusal(choice: NewFlight): string | undefined {
  const { flight, isOutbound, committed, isReturnSelectable } = choice;
  if (committed.journeys[isOutbound ? 0 : 1]?.journeyKey === flight.journeyKey) {
    return 'This flight is already on your booking. Please select a new flight before continuing.';
  }
  if (isOutbound && newOutboundIsAfterReturn(choice)) {
    if (isReturnSelectable) return SELECT_BOTH_FLIGHTS;
    return 'Your selected outbound flight is after your return flight. If you need to move your booking back, you can cancel your booking and book new flights.';
  }
  if (!isOutbound && newReturnIsBeforeOutbound(choice)) {
    return 'Your selected return flight is before your outbound flight. If you need to move your booking back, you can cancel your booking and book new flights.';
  }
  const { departure } = flight.designator;
  const guests = committed.passengers.map(({ value }) => value);
  if (!guests.some(({ info }) => isAdult(info?.dateOfBirth, departure, false))) return 'At least 1 adult must be present on all flights.';
  if (guests.some(({ infant }) => infant && !isInfant(infant.dateOfBirth, departure, false))) {
    return 'Infants must be under the age of 2 for all flights.';
  }
  if (flight.stops && noAdultsOver18({ newJourney: flight, passengers: committed.passengers })) {
    return 'Unaccompanied Guests under 18 years of age can only book non-stop routes.';
  }
  return undefined;
}

function newOutboundIsAfterReturn({ flight, committed, isAdjustingJourneyFlags }: NewFlight) {
  const [, back] = committed.journeys;
  // If the return flight changes too, `newReturnIsBeforeOutbound` checks this once the traveller has chosen the new one.
  return !!back && !isAdjustingJourneyFlags[1] && overtakes(flight, back);
}

function newReturnIsBeforeOutbound({ flight, committed, isAdjustingJourneyFlags, newOutbound }: NewFlight) {
  const out = isAdjustingJourneyFlags[0] ? newOutbound : committed.journeys[0];
  return !!out && overtakes(out, flight);
}

/** Whether the return flight leaves before the traveller has arrived. Both times are local to the same station. */
export const overtakes = (out: Flight, back: Flight) => out.designator.arrival >= back.designator.departure;
