import type { FlightPosition } from '../flight-map/flight-position';
import { computeBearing } from './flight-bearing';
import type { FlightRoute, Waypoint } from './flight-status-service';

/** The positions that the plane has reported. Only the last one has the plane's heading. */
export function flownPositions({ actualWaypoints, plannedWaypoints }: FlightRoute): FlightPosition[] {
  const last = actualWaypoints.length - 1;
  return actualWaypoints.map((point, i) => ({
    lat: point.latitude,
    lon: point.longitude,
    alt: point.altitude ?? 0,
    gspeed: point.airSpeed ?? 0,
    recordedAt: point.timeOverWaypoint,
    vspeed: 0,
    track: i === last ? trackAt(point, actualWaypoints[i - 1], plannedWaypoints) : 0,
  }));
}

/** The heading from the previous position or, after the first report, to the next planned point. */
function trackAt(point: Waypoint, before: Waypoint | undefined, planned: readonly Waypoint[]) {
  if (before) return bearing(before, point);
  const now = Date.parse(point.timeOverWaypoint);
  const next = planned.find(({ timeOverWaypoint }) => Date.parse(timeOverWaypoint) > now) ?? planned.at(-1);
  return next ? bearing(point, next) : 0;
}

const bearing = (from: Waypoint, to: Waypoint) => computeBearing(from.latitude, from.longitude, to.latitude, to.longitude);
