import type { Service } from '../kernel/call';
import { clock } from '../world/clock';
import type { Waypoint } from '../world/flight-path';
import { flightPath } from '../world/flight-path';
import { flightOn } from '../world/schedule';
import { addDays, utcTime } from '../world/time';

const waypointForm = ({ at, ...place }: Waypoint) => ({ ...place, timeOverWaypoint: utcTime(at) });

/** Finds the leg of a flight number that leaves a station at this moment. */
function findLeg(number: string, origin: string, destination: string, std: string) {
  const day = std.slice(0, 10);
  // The date in UTC may already be the next day, and a leg after a stop may leave on the day after its flight began.
  const legs = [-2, -1, 0].flatMap((offset) => flightOn(number, addDays(day, offset))?.segments[0]!.legs ?? []);
  return legs.find((leg) => leg.from === origin && leg.to === destination && leg.departure === Date.parse(std));
}

/** The routes that planes are planned to fly, and have flown so far. */
export const flightRoutes: Service = {
  path: 'gateway/operations',
  rest: {
    'GET public/flight-route': ({ query }) => {
      const { flightNumber = '', origin = '', destination = '', std = '' } = query;
      const leg = findLeg(flightNumber, origin, destination, std);
      const route = { flightNumber, origin, destination };
      if (!leg) return { ...route, plannedWaypoints: [], actualWaypoints: [], error: 'flight not found' };
      const { planned, flown } = flightPath(leg, clock.now());
      return { ...route, plannedWaypoints: planned.map(waypointForm), actualWaypoints: flown.map(waypointForm) };
    },
  },
};
