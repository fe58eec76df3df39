import { distance, stations } from './stations';

/** Flights between two stations, in both directions. */
export interface Route {
  from: string;
  to: string;
  /** Flights in each direction, on a day when the route is flown. */
  daily: number;
  /** Days of the week when it is flown. 0 is Sunday. */
  weekdays: string;
}

// A station, then its destinations with the flights per day and, after a slash, the days of the week if not all. Boston to Washington and
// Denver to Las Vegas have sixty flights a day, for long lists to scroll. The latter are spread around the clock, so that there is always a
// flight in the air.
const table = `
BOS: DCA60 ATL4 RDU2 ORD4 MIA3 MCO3 TPA2 BNA2 MSP2 AUS2 DEN3 PHX1 LAS1 LAX2 SFO2 SEA2 SAN1/1456 CUN1/036 NAS1/6 MBJ1/6 PUJ1/06
JFK: ATL4 ORD3 MIA4 MCO3 TPA2 BNA2 MSP2 AUS2 DEN3 PHX2 LAS2 LAX4 SFO3 SEA2 SDQ2 PUJ2 KIN2 MBJ1 SJO1 LIR1/36 CUN1
DCA: ATL4 RDU2 ORD4 MIA3 MCO3 TPA2 BNA2 MSP2 AUS2 DEN3 PHX1 LAS1 LAX1 NAS1/6 CUN1/06
ATL: RDU3 ORD4 MIA5 MCO5 TPA4 BNA3 MSP2 AUS3 DEN4 SLC2 PHX2 LAS2 LAX3 SFO2 SEA2 SAN1 CUN2 MEX1 NAS1 MBJ2 KIN1 PUJ1 SJO1 LIR1/36
MIA: TPA2 BNA2 ORD3 MSP1 AUS2 DEN2 LAX2 NAS3 KIN2 MBJ1 SDQ2 PUJ1 SJO2 CUN2 MEX1
MCO: ORD2 MSP1 AUS1 DEN2 RDU1 BNA2
ORD: MSP3 BNA2 AUS2 DEN4 SLC1 PHX2 LAS3 LAX3 SFO2 SEA2 PDX1 SAN2 CUN1 SJD1/6 PVR1/36
MSP: DEN3 PHX2 LAS2 SEA2 SAN1/1456 CUN1/6
AUS: DEN3 PHX2 LAS2 LAX2 SFO2 SEA1 SAN1 CUN1 SJD1/36
DEN: LAS60 SLC3 PHX4 LAX4 SFO3 SAN3 SEA4 PDX3 RDU1 BNA2 TPA1 SJD1 PVR1/036 CUN1 LIR1/6
PHX: LAS3 SLC2 SAN4 LAX4 SFO2 SEA2 PDX2 SJD1 PVR1/36
LAS: SLC2 SAN3 LAX5 SFO4 SEA3 PDX2
LAX: SLC2 SFO6 SEA4 PDX3 MEX2 SJD2 PVR1
SEA: SLC2 SFO4 SAN3 PDX4 SJD1/36
SFO: SAN4 PDX3 SJD1 PVR1/36
SLC: SAN1 PDX2`;

export const routes: readonly Route[] = table
  .trim()
  .split('\n')
  .flatMap((line) => {
    const [from, rest] = line.split(': ') as [string, string];
    return rest.split(' ').map((each) => {
      const [, to, daily, , weekdays] = /^(\w{3})(\d+)(\/(\d+))?$/.exec(each) as unknown as [string, string, string, string, string?];
      return { from, to, daily: Number(daily), weekdays: weekdays ?? '0123456' };
    });
  });

/** Flights that continue to a third station with the same plane and number, once a day in each direction. */
export const throughRoutes: readonly (readonly [string, string, string])[] = [
  ['BOS', 'DEN', 'SEA'],
  ['BOS', 'ORD', 'SAN'],
  ['JFK', 'DEN', 'PDX'],
  ['DCA', 'AUS', 'SAN'],
  ['MIA', 'AUS', 'LAS'],
  ['MCO', 'DEN', 'SFO'],
  ['ATL', 'SLC', 'PDX'],
  ['RDU', 'ATL', 'CUN'],
  ['BNA', 'MIA', 'NAS'],
  ['MSP', 'PHX', 'SJD'],
];

const neighbours = new Map<string, Set<string>>(stations.map(({ code }) => [code, new Set()]));
for (const { from, to } of routes) {
  neighbours.get(from)!.add(to);
  neighbours.get(to)!.add(from);
}

export const isFlownNonstop = (from: string, to: string) => neighbours.get(from)?.has(to) ?? false;

/** Where travellers can change planes: not abroad, and without a long detour. */
export function stationsToChangeAt(from: string, to: string): string[] {
  const direct = distance(from, to);
  return stations
    .filter(({ code, country }) => country === 'US' && isFlownNonstop(from, code) && isFlownNonstop(code, to))
    .map(({ code }) => code)
    .filter((code) => distance(from, code) + distance(code, to) < direct * 1.35 + 100);
}
