import { formatLatitudeToFloat, formatLongitudeToFloat } from '../../core/model/coordinates';
import type { StationInformation } from '../../core/model/resources';
import type { FlightPosition } from '../flight-map/flight-position';
import type { FlightStatusDetails } from './flight-status-details-service';

/** The parts of a flight that the map draws. */
export interface FlightTrack {
  /** In the order of the route. */
  stations: StationInformation[];
  /** The route flown so far, from station to station. It ends in a reported position only while the plane is in the air. */
  flightPositions: FlightPosition[];
  plannedRoute: [number, number][];
}

/**
 * Follows the legs of the journey's first flight, and goes straight on to the journey's end if there is a change of planes. Leaves out a
 * station without coordinates, because the line would run through the Atlantic.
 */
export function flightTrack({ flightStatusResult, stationInformation, ...byLeg }: FlightStatusDetails): FlightTrack {
  const { segments = [], designator: ends } = flightStatusResult?.journey ?? {};
  const legs = segments[0]?.legs ?? [];
  const at = (code: string | undefined) => {
    const station = stationInformation[code ?? ''];
    return station?.coordinates ? [station] : [];
  };
  const codes = [ends?.origin, ...legs.slice(0, -1).map(({ designator }) => designator.destination), ends?.destination];
  const origin = at(codes[0]);
  const hasLanded = (legKey: string) => !!flightStatusResult?.actualArrivalDateTimes[legKey];
  return {
    stations: codes.flatMap(at),
    flightPositions: Object.keys(byLeg.flightPositions).length
      ? [
          ...origin.map(getStationLngLat),
          ...legs.flatMap(({ legKey, designator }) => [
            ...(byLeg.flightPositions[legKey] ?? []),
            ...(hasLanded(legKey) ? at(designator.destination).map(getStationLngLat) : []),
          ]),
        ]
      : [],
    plannedRoute: [
      ...origin.map(pointOf),
      ...legs.flatMap(({ legKey }, i) => [...(byLeg.plannedRoutes[legKey] ?? []), ...at(codes[i + 1]).map(pointOf)]),
    ],
  };
}

/** A station as a point of the route, without a report from a plane. */
export const getStationLngLat = ({ coordinates }: StationInformation): FlightPosition => ({
  lat: formatLatitudeToFloat(coordinates?.latitude),
  lon: formatLongitudeToFloat(coordinates?.longitude),
  alt: 0,
  gspeed: 0,
  track: 0,
  vspeed: 0,
});

function pointOf(station: StationInformation): [number, number] {
  const { lon, lat } = getStationLngLat(station);
  return [lon, lat];
}
