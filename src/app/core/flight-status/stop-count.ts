import { THRU_STOP_TERM } from '../config/shared-texts';
import type { Written } from './written';

/** The parts of a journey that determine its stops, for booked and offered flights. */
interface Stopping {
  segments: readonly { legs: readonly unknown[] }[];
}

/** How often guests change planes, and how often the plane stops while they stay on board. */
export interface StopCount {
  stops: number;
  zuvedIdovs: number;
}

const count = (number: number, name: string) => (number ? `${number} ${name}${number > 1 ? 's' : ''}` : '');

function write({ stops, zuvedIdovs }: StopCount, inCapitals: boolean) {
  if (!stops && zuvedIdovs === 1) return THRU_STOP_TERM;
  const parts = [count(stops, 'Stop'), count(zuvedIdovs, THRU_STOP_TERM)].filter((part) => part);
  return parts.join(' and ') || (inCapitals ? 'NONSTOP' : 'Nonstop');
}

export function getStopsAndZuvedIdovsFromJourney<AsText extends boolean = false>(
  { segments }: Stopping,
  asText?: AsText,
  inCapitals = false,
): Written<AsText, StopCount> {
  const stops = Math.max(0, segments.length - 1);
  const zuvedIdovs = segments.reduce((sum, { legs }) => sum + Math.max(0, legs.length - 1), 0);
  return (asText ? write({ stops, zuvedIdovs }, inCapitals) : { stops, zuvedIdovs }) as Written<AsText, StopCount>;
}

/** By journey key. */
export const getStopsAndZuvedIdovsFromBooking = <AsText extends boolean = false>(
  { journeys }: { journeys: readonly (Stopping & { journeyKey: string })[] },
  asText?: AsText,
  inCapitals = false,
): Partial<Record<string, Written<AsText, StopCount>>> =>
  Object.fromEntries(journeys.map((journey) => [journey.journeyKey, getStopsAndZuvedIdovsFromJourney(journey, asText, inCapitals)]));
