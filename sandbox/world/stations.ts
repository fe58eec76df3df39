/** An airport as the airline knows it. */
export interface Station {
  code: string;
  icao: string;
  name: string;
  city: string;
  /** Several airports may serve one city. */
  cityCode: string;
  country: string;
  /** Only within the United States. */
  state: string | null;
  currency: string;
  zone: string;
  /** Degrees, minutes and seconds with their hemisphere. */
  latitude: string;
  longitude: string;
}

const table = `
BOS KBOS | Logan International Airport | Boston BOS MA US | America/New_York 422147N 0710023W
JFK KJFK | John F. Kennedy International Airport | New York NYC NY US | America/New_York 403823N 0734644W
DCA KDCA | Ronald Reagan Washington National Airport | Washington WAS DC US | America/New_York 385107N 0770216W
RDU KRDU | Raleigh-Durham International Airport | Raleigh RDU NC US | America/New_York 355240N 0784715W
ATL KATL | Hartsfield-Jackson Atlanta International Airport | Atlanta ATL GA US | America/New_York 333812N 0842541W
MCO KMCO | Orlando International Airport | Orlando ORL FL US | America/New_York 282546N 0811832W
TPA KTPA | Tampa International Airport | Tampa TPA FL US | America/New_York 275832N 0823200W
MIA KMIA | Miami International Airport | Miami MIA FL US | America/New_York 254736N 0801726W
BNA KBNA | Nashville International Airport | Nashville BNA TN US | America/Chicago 360728N 0864041W
ORD KORD | O'Hare International Airport | Chicago CHI IL US | America/Chicago 415843N 0875417W
MSP KMSP | Minneapolis-Saint Paul International Airport | Minneapolis MSP MN US | America/Chicago 445255N 0931318W
AUS KAUS | Austin-Bergstrom International Airport | Austin AUS TX US | America/Chicago 301140N 0974012W
DEN KDEN | Denver International Airport | Denver DEN CO US | America/Denver 395142N 1044023W
SLC KSLC | Salt Lake City International Airport | Salt Lake City SLC UT US | America/Denver 404718N 1115840W
PHX KPHX | Phoenix Sky Harbor International Airport | Phoenix PHX AZ US | America/Phoenix 332603N 1120042W
LAS KLAS | Harry Reid International Airport | Las Vegas LAS NV US | America/Los_Angeles 360448N 1150908W
SAN KSAN | San Diego International Airport | San Diego SAN CA US | America/Los_Angeles 324401N 1171123W
LAX KLAX | Los Angeles International Airport | Los Angeles LAX CA US | America/Los_Angeles 335633N 1182429W
SFO KSFO | San Francisco International Airport | San Francisco SFO CA US | America/Los_Angeles 373708N 1222232W
PDX KPDX | Portland International Airport | Portland PDX OR US | America/Los_Angeles 453519N 1223551W
SEA KSEA | Seattle-Tacoma International Airport | Seattle SEA WA US | America/Los_Angeles 472700N 1221842W
CUN MMUN | Cancun International Airport | Cancun CUN - MX | America/Cancun 210212N 0865237W
MEX MMMX | Benito Juarez International Airport | Mexico City MEX - MX | America/Mexico_City 192611N 0990420W
PVR MMPR | Gustavo Diaz Ordaz International Airport | Puerto Vallarta PVR - MX | America/Mexico_City 204048N 1051515W
SJD MMSD | Los Cabos International Airport | San Jose del Cabo SJD - MX | America/Mazatlan 230906N 1094316W
NAS MYNN | Lynden Pindling International Airport | Nassau NAS - BS | America/Nassau 250220N 0772758W
MBJ MKJS | Sangster International Airport | Montego Bay MBJ - JM | America/Jamaica 183013N 0775448W
KIN MKJP | Norman Manley International Airport | Kingston KIN - JM | America/Jamaica 175608N 0764715W
PUJ MDPC | Punta Cana International Airport | Punta Cana PUJ - DO | America/Santo_Domingo 183403N 0682148W
SDQ MDSD | Las Americas International Airport | Santo Domingo SDQ - DO | America/Santo_Domingo 182547N 0694008W
SJO MROC | Juan Santamaria International Airport | San Jose SJO - CR | America/Costa_Rica 095938N 0841232W
LIR MRLB | Guanacaste Airport | Liberia LIR - CR | America/Costa_Rica 103536N 0853240W`;

const currencies: Record<string, string> = { BS: 'BSD', CR: 'CRC', DO: 'DOP', JM: 'JMD', MX: 'MXN', US: 'USD' };

function readStation(line: string): Station {
  const [codes, name, place, position] = line.split(' | ') as [string, string, string, string];
  const [code, icao] = codes.split(' ') as [string, string];
  const [, city, cityCode, state, country] = /^(.*) (\w+) (\S+) (\w+)$/.exec(place) as unknown as [string, string, string, string, string];
  const [zone, latitude, longitude] = position.split(' ') as [string, string, string];
  const currency = currencies[country]!;
  return { code, icao, name, city, cityCode, country, state: state === '-' ? null : state, currency, zone, latitude, longitude };
}

export const stations: readonly Station[] = table.trim().split('\n').map(readStation);

const byCode = new Map(stations.map((station) => [station.code, station]));

export const isStation = (code: string) => byCode.has(code);

export function stationOf(code: string): Station {
  const station = byCode.get(code);
  if (!station) throw new Error(`No station "${code}"`);
  return station;
}

export const isInternational = (from: string, to: string) => stationOf(from).country !== stationOf(to).country;

/** A coordinate such as "403823N" in radians. */
function radians(text: string): number {
  const [, degrees, minutes, seconds, side] = /^(\d+)(\d\d)(\d\d)([NSEW])$/.exec(text)!;
  const value = Number(degrees) + Number(minutes) / 60 + Number(seconds) / 3600;
  return ((side === 'S' || side === 'W' ? -value : value) * Math.PI) / 180;
}

/** A station's position, in decimal degrees. */
export function positionOf(code: string): { latitude: number; longitude: number } {
  const { latitude, longitude } = stationOf(code);
  return { latitude: (radians(latitude) * 180) / Math.PI, longitude: (radians(longitude) * 180) / Math.PI };
}

const distances = new Map<string, number>();

/** The distance in nautical miles along the great circle. */
export function distance(from: string, to: string): number {
  const key = from < to ? `${from}${to}` : `${to}${from}`;
  const known = distances.get(key);
  if (known !== undefined) return known;
  const [a, b] = [stationOf(from), stationOf(to)];
  const [latA, latB] = [radians(a.latitude), radians(b.latitude)];
  const between = radians(a.longitude) - radians(b.longitude);
  const angle = Math.acos(Math.sin(latA) * Math.sin(latB) + Math.cos(latA) * Math.cos(latB) * Math.cos(between));
  const miles = Math.round(angle * 3440);
  distances.set(key, miles);
  return miles;
}
