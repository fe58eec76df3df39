import type { Call } from '../kernel/call';
import { hotelsNear } from '../world/hotels';
import { between } from '../world/seed';
import type { Station } from '../world/stations';
import { stations } from '../world/stations';

/** A place in the search's answer. Unknown fields are missing. */
interface Place {
  address?: string;
  name?: string;
  city: string;
  state?: string;
  zipcode?: string;
  country: string;
  provider: 'photon' | 'google_maps';
}

/** State and postal code of the towns abroad. */
const regions: Record<string, [state: string | undefined, zipcode: string | undefined]> = {
  CUN: ['Quintana Roo', '77500'],
  MEX: ['Mexico City', '06000'],
  PVR: ['Jalisco', '48300'],
  SJD: ['Baja California Sur', '23400'],
  NAS: [undefined, undefined],
  MBJ: ['Saint James', undefined],
  KIN: ['Kingston', '10'],
  PUJ: ['La Altagracia', '23000'],
  SDQ: ['Distrito Nacional', '10210'],
  SJO: ['San José', '10101'],
  LIR: ['Guanacaste', '50101'],
};
const countries: Record<string, string> = {
  US: 'United States',
  MX: 'Mexico',
  BS: 'Bahamas',
  JM: 'Jamaica',
  DO: 'Dominican Republic',
  CR: 'Costa Rica',
};
const streets = ['Playa Street', 'Coral Avenue', 'Market Street', 'Mission Road'];

function placesNear(station: Station): Place[] {
  const [state, zipcode] = regions[station.code] ?? [station.state ?? undefined, '80202'];
  const town = { city: station.city, state, zipcode, country: countries[station.country]! };
  const numberIn = (street: string) => Math.round(between(10, 900, station.code, street));
  const hotels = hotelsNear(station.code).map(({ name }, i): Place => {
    const street = streets[i % streets.length]!;
    // Some hotels have no street address.
    return { name, ...(i % 4 === 3 ? {} : { address: `${numberIn(name)} ${street}` }), ...town, provider: 'google_maps' };
  });
  return [...hotels, ...streets.map((street): Place => ({ address: `${numberIn(street)} ${street}`, ...town, provider: 'photon' }))];
}

/** Finds hotels and streets by any part of their names, in one country or in all of them. */
export function searchAddresses({ query: { query = '', countryCode } }: Call) {
  const typed = query.trim().toLowerCase();
  const found = stations
    .filter(({ country }) => !countryCode || country === countryCode)
    .flatMap(placesNear)
    .filter((place) => [place.name, place.address, place.city].some((text) => text?.toLowerCase().includes(typed)));
  return { data: found.slice(0, 8) };
}
