import type { Call } from '../kernel/call';
import type { Seat } from '../world/cabins';
import { cabinOf } from '../world/cabins';
import type { SeatState } from '../world/seats';
import { groupOf, seatStates, unitKey } from '../world/seats';
import type { Leg } from '../world/timetable';
import { seatProperties } from './booking-form';
import { seatMapReference } from './flight-forms';

const placed = { allowedSsrs: [], angle: 0, width: 2, zone: 1 };

/** A cell of the cabin's drawing, with availability and type as names. */
function seatUnit(leg: Leg, seat: Seat, availability: SeatState) {
  const { designator, x, y } = seat;
  return {
    ...placed,
    unitKey: unitKey(leg, designator),
    assignable: true,
    availability: availability as string,
    designator,
    properties: seatProperties(seat).map((code) => ({ code, value: 'True' })),
    group: groupOf(seat, cabinOf(leg.flight.aircraft)),
    text: null as string | null,
    type: 'NormalSeat',
    x,
    y,
  };
}

export type Unit = ReturnType<typeof seatUnit>;

/** The cells of a leg's cabin. A seat is free only if it is free on all the legs in `wantedOn`. */
export function unitsOf(leg: Leg, call: Call, wantedOn: readonly Leg[] = [leg]): Unit[] {
  const { bookings, sessions } = call.world;
  const own = sessions.find(call.token)?.booking;
  const stateOf = seatStates(wantedOn, { own, inSessions: sessions.bookings, committed: bookings.all });
  const { seats, labels } = cabinOf(leg.flight.aircraft);
  return [
    ...seats.map((seat) => seatUnit(leg, seat, stateOf(seat.designator))),
    ...labels.map(({ text, x, y }) => ({
      ...placed,
      unitKey: unitKey(leg, `row${text}`),
      assignable: false,
      availability: 'Unknown',
      designator: '',
      properties: [],
      group: 0 as Unit['group'],
      text,
      type: 'LabelRuler',
      x,
      y,
    })),
  ];
}

export const seatMapHead = (leg: Leg) => ({
  seatmapReference: seatMapReference(leg),
  departureStation: leg.from,
  arrivalStation: leg.to,
});
