/** Longitude and latitude in decimal degrees. */
export type LngLat = readonly [number, number];

const EARTH_RADIUS_KM = 6371.0088;

const radians = (degrees: number) => (degrees * Math.PI) / 180;
const degrees = (angle: number) => (angle * 180) / Math.PI;

/** The angle between two places, seen from the centre of the earth. */
function centralAngle([lon1, lat1]: LngLat, [lon2, lat2]: LngLat) {
  const [north, east] = [Math.sin(radians(lat2 - lat1) / 2), Math.sin(radians(lon2 - lon1) / 2)];
  return 2 * Math.asin(Math.min(1, Math.sqrt(north ** 2 + Math.cos(radians(lat1)) * Math.cos(radians(lat2)) * east ** 2)));
}

/** The place at a fraction of the shortest route, from 0 to 1. */
function between(from: LngLat, to: LngLat, part: number): LngLat {
  const angle = centralAngle(from, to);
  const [a, b] = [Math.sin((1 - part) * angle) / Math.sin(angle), Math.sin(part * angle) / Math.sin(angle)];
  const [lon1, lat1, lon2, lat2] = [...from, ...to].map(radians) as [number, number, number, number];
  const x = a * Math.cos(lat1) * Math.cos(lon1) + b * Math.cos(lat2) * Math.cos(lon2);
  const y = a * Math.cos(lat1) * Math.sin(lon1) + b * Math.cos(lat2) * Math.sin(lon2);
  const z = a * Math.sin(lat1) + b * Math.sin(lat2);
  return [degrees(Math.atan2(y, x)), degrees(Math.atan2(z, Math.hypot(x, y)))];
}

/** The shortest route through the points, with a point for each whole kilometre. Empty for a single point. */
export function alongGreatCircles(points: readonly LngLat[]): LngLat[] {
  if (points.length < 2) return [];
  return points.flatMap((to, i) => {
    const from = points[i - 1];
    if (!from) return [to];
    const steps = Math.max(1, Math.trunc(centralAngle(from, to) * EARTH_RADIUS_KM));
    return [...Array.from({ length: steps - 1 }, (_, step) => between(from, to, (step + 1) / steps)), to];
  });
}
