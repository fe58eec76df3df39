/** "403823N" in decimal degrees: two digits each of degrees, minutes and seconds. */
export const formatLatitudeToFloat = (latitude: string | null | undefined) => toFloat(latitude, 2, 'S');

/** "0734644W" in decimal degrees: three digits of degrees, two each of minutes and seconds. */
export const formatLongitudeToFloat = (longitude: string | null | undefined) => toFloat(longitude, 3, 'W');

function toFloat(text: string | null | undefined, degreeDigits: number, negative: 'S' | 'W') {
  if (!text) return 0;
  const digits = (from: number, to: number) => Number(text.slice(from, to));
  const fraction = digits(degreeDigits, degreeDigits + 2) / 60 + digits(degreeDigits + 2, degreeDigits + 4) / 3600;
  // Falls back to whole degrees if the rest can't be read, so that the station still appears on the map.
  const degrees = digits(0, degreeDigits) + (fraction || 0);
  return text.endsWith(negative) ? -degrees : degrees;
}
