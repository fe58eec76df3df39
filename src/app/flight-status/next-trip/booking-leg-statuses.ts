/*
 * Builds a status record for each leg of a booking, keyed by its leg key; if two legs share a key,
 * the later one stays. `statusOf` combines two sources: the gateway's operations info and the
 * leg's general info, which fills in where the former has no planned times.
 */
import type { Booking, Leg, LegInfo } from '../../core/model/booking/booking';
import type { LegStatuses, StationOperations, TripOperationTimes, TripStatus } from '../../core/model/flights/flight-status';

type Text = string | null;

/** The fields of a leg that only the gateway's own format of a booking has. */
interface LegOperations extends NonNullable<Leg['operationsInfo']> {
  /**
   * These fields are all optional, so the plain operations info of a booking fits this type
   * without a cast.
   */
  departureGate?: StationOperations['gate'];
  arrivalGate?: StationOperations['gate'];
  departureTimes?: TripOperationTimes['departureTimes'];
  actualOffBlockTime?: Text;
  airborneTime?: Text;
  standardArrivalTime?: Text;
  estimatedArrivalTime?: Text;
  actualTouchDownTime?: Text;
  actualOnBlockTime?: Text;
}
type TimedLegInfo = LegInfo & { departureTime?: Text; arrivalTime?: Text };

/** The status of the booking's legs, taken from the booking itself without a further request. */
export const getMappedLegStatuses = ({ journeys }: Pick<Booking, 'journeys'>): LegStatuses =>
  Object.fromEntries(journeys.flatMap(({ segments }) => segments.flatMap(({ legs }) => legs.map((leg) => [leg.legKey, statusOf(leg)]))));

/**
 * The gateway's departure times replace the general one as a whole, not field by field. The
 * estimated arrival is filed under the on-block times, so the touch-down estimate stays null.
 */
function statusOf({ designator, legInfo, operationsInfo }: Leg): TripStatus {
  // A leg without either kind of info still gets a status: its stations are set, and its times and
  // gates are undefined or null.
  const known: LegOperations = operationsInfo ?? {};
  const { departureTime, arrivalTime, status, equipmentType, equipmentTypeSuffix }: TimedLegInfo = legInfo ?? {};
  return {
    operationDetails: {
      status,
      equipmentType,
      equipmentTypeSuffix,
      tripOperationTimes: {
        departureTimes: known.departureTimes ?? { scheduled: departureTime, estimated: null },
        offBlockTime: known.actualOffBlockTime,
        airborneTime: known.airborneTime,
        touchDownTimes: { actual: known.actualTouchDownTime, estimated: null },
        onBlockTimes: { actual: known.actualOnBlockTime, estimated: known.estimatedArrivalTime },
        scheduledArrivalTime: known.standardArrivalTime ?? arrivalTime,
      },
    },
    originDetails: { station: designator.origin, gate: known.departureGate },
    destinationDetails: { station: designator.destination, gate: known.arrivalGate },
  };
}
