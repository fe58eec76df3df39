export interface AircraftSpecs {
  name: string;
  /** In nautical miles. */
  range: number | null;
  cruise: string;
  engines: string;
  seats: number | string | null;
}

/** By the leg's equipment type. */
export const AIRCRAFT_SPECS: Readonly<Partial<Record<string, AircraftSpecs>>> = {
  E90: { name: 'Embraer 190', range: 2450, cruise: '515 mph', engines: '2x GE CF34-10E', seats: 108 },
  E95: { name: 'Embraer 195', range: 2300, cruise: '515 mph', engines: '2x GE CF34-10E', seats: '118—124' },
  '221': { name: 'Airbus A220-100', range: 3400, cruise: '515 mph', engines: '2x PW1500G', seats: 126 },
  '223': { name: 'Airbus A220-300', range: 3912, cruise: '515 mph', engines: '2x PW1500G', seats: '137' },
};

/** For an aircraft that isn't known yet, or isn't listed. */
export const DEFAULT_AIRCRAFT_SPECS: AircraftSpecs = { name: '', range: null, cruise: 'Variable', engines: 'Variable', seats: null };

export const getAircraftSpecs = (equipmentType: string | null | undefined) => AIRCRAFT_SPECS[equipmentType ?? ''] ?? DEFAULT_AIRCRAFT_SPECS;

interface Flown {
  segments: readonly { segmentKey: string; legs: readonly { legInfo?: { equipmentType?: string | null } | null }[] }[];
}

/** By segment key. */
export const getAircraftSpecsFromJourney = ({ segments }: Flown): Partial<Record<string, AircraftSpecs>> =>
  Object.fromEntries(segments.map(({ segmentKey, legs }) => [segmentKey, getAircraftSpecs(legs[0]?.legInfo?.equipmentType)]));
