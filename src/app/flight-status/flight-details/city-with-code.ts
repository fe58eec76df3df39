import type { StationInformationMap } from '../../core/model/resources';

/** Such as "Tampa (TPA)", or just the code until the city's name is known. */
export function cityWithCode(code: string, stations: StationInformationMap) {
  const city = stations[code]?.locationName;
  return city ? `${city} (${code})` : code;
}
