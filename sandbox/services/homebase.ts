import type { Service } from '../kernel/call';
import { clock } from '../world/clock';
import { journeysOn } from '../world/schedule';
import { stationOf } from '../world/stations';
import { addDays, daysFrom, localDate } from '../world/time';

/** The days of the coming year on which travellers can get from one station to the other. */
function flownDays(from: string, to: string) {
  const today = localDate(clock.now(), stationOf(from).zone);
  return daysFrom(today, addDays(today, 365)).filter((date) => journeysOn(from, to, date).length > 0);
}

/** The days on which the airline flies a route. */
export const homebase: Service = {
  path: 'gateway/homebase',
  rest: {
    'GET v1/schedule/dates/:origin/:destination': ({ params }) => {
      const { origin = '', destination = '' } = params;
      return {
        routes: {
          [`${origin}-${destination}`]: flownDays(origin, destination),
          [`${destination}-${origin}`]: flownDays(destination, origin),
        },
      };
    },
  },
};
