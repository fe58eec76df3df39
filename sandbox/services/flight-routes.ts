import type { Service } from '../kernel/call';
import { clock } from '../world/clock';
import type { Waypoint } from '../world/flight-path';
import { flightPath } from '../world/flight-path';
import { flightOn } from '../world/schedule';
import { addDays, utcTime } from '../world/time';

const waypointForm = ({ at, ...place }: Waypoint) => ({ ...place, timeOverWaypoint: utcTime(at) });

/** The leg of a number that leaves a station at a moment. */
function findLeg(number: string, origin: string, destination: string, std: string) {
  const day = std.slice(0, 10);
  // By then it may be tomorrow in Greenwich, and a leg after a stop may leave on the day after its flight began.
  const legs = [-2, -1, 0].flatMap((offset) => flightOn(number, addDays(day, offset))?.segments[0]!.legs ?? []);
  return legs.find((leg) => leg.from === origin && leg.to === destination && leg.departure === Date.parse(std));
}

/** Where planes are to fly, and have flown. */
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
