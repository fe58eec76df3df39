import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { findJourney, findLeg } from '../world/schedule';
import type { Leg } from '../world/timetable';
import { seatMapHead, unitsOf } from './seat-units';

const seatMapOf = (leg: Leg, call: Call) => ({
  seatMap: {
    ...seatMapHead(leg),
    decks: [{ key: 1, value: { compartments: [{ key: 'Y', value: { units: unitsOf(leg, call) } }] } }],
  },
});

/** The seat maps of a journey, one for each leg, for travellers who haven't bought it yet. */
function seatMapv4({ journeyKey }: Wire, call: Call) {
  const journey = findJourney(journeyKey);
  if (!journey) throw new Refusal('', 'No such journey.');
  return journey.segments.flatMap(({ legs }) => legs.map((leg) => seatMapOf(leg, call)));
}

function seatMapByLegKey({ legKey }: Wire, call: Call) {
  const leg = findLeg(legKey);
  if (!leg) throw new Refusal('', 'No such flight.');
  return seatMapOf(leg, call);
}

/** Seat maps without prices. */
export const seatMaps: Service = {
  path: 'gateway/digital-api/external/api',
  listsErrors: true,
  operations: {
    seatMapStateless: { seatMapv4 },
    seatMapStatelessBatch: { seatMapv4 },
    seatMapByLegKey: { seatMapByLegKey },
  },
};
