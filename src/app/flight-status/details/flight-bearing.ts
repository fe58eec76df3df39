const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The direction in which the way from one place to another starts, in whole degrees clockwise from north. */
export function computeBearing(latitude1: number, longitude1: number, latitude2: number, longitude2: number) {
  const [from, to, east] = [radians(latitude1), radians(latitude2), radians(longitude2 - longitude1)];
  const angle = Math.atan2(Math.sin(east) * Math.cos(to), Math.cos(from) * Math.sin(to) - Math.sin(from) * Math.cos(to) * Math.cos(east));
  return Math.round(((angle * 180) / Math.PI + 360) % 360);
}
