import type { StationInformationMap } from '../../core/model/resources';

/** As "Tampa (TPA)"; the code alone until the city's name is known. */
export function cityWithCode(code: string, stations: StationInformationMap) {
  const city = stations[code]?.locationName;
  return city ? `${city} (${code})` : code;
}
