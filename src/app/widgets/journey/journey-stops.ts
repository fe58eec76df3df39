import { getLayoverTimesFromJourney } from '../../core/flight-status/flight-durations';
import type { Journey } from '../../core/model/booking/booking';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import type { StopDotType } from './stop-dot';
import { StopDotColorType } from './stop-dot';

export type JourneyLineStyle = 'default' | 'muted' | 'light';

export interface JourneyStop {
  type: StopDotType;
  colorType: StopDotColorType;
  stationCode?: string;
  layoverTime?: string;
}

const neutralColors: Readonly<Record<JourneyLineStyle, StopDotColorType>> = {
  default: StopDotColorType.Default,
  muted: StopDotColorType.Muted,
  light: StopDotColorType.Light,
};

/**
 * The points on a journey's line, from left to right. A point has the warning colour of the leg after it, or else of the leg before it.
 * Delays and changes colour it only if `warns` is set; a cancelled journey is always red.
 */
export function journeyStops(journey: Journey, status: KnownStatus, warns: boolean, style: JourneyLineStyle): JourneyStop[] {
  const neutral = neutralColors[style] ?? StopDotColorType.Default;
  const colors = legColors(journey, status, warns, neutral);
  const at = (segment: number, leg: number) => colors[segment]?.at(leg) ?? neutral;
  const between = (after: StopDotColorType, before: StopDotColorType) => (after === neutral ? before : after);

  const start: JourneyStop = { type: 'start', stationCode: journey.designator.origin, colorType: at(0, 0) };
  const end: JourneyStop = { type: 'end', stationCode: journey.designator.destination, colorType: at(journey.segments.length - 1, -1) };
  if (!journey.stops) return [start, { type: 'nonstop', colorType: at(0, 0) }, end];

  const layovers = getLayoverTimesFromJourney(journey, true, status);
  const middle = journey.segments.flatMap(({ segmentKey, designator, legs }, i): JourneyStop[] => [
    ...legs.slice(1).map((_, leg): JourneyStop => ({ type: 'zuvedidov', colorType: between(at(i, leg + 1), at(i, leg)) })),
    ...(i < journey.segments.length - 1
      ? [
          {
            type: 'connection' as const,
            stationCode: designator.destination,
            layoverTime: layovers[segmentKey],
            colorType: between(at(i + 1, 0), at(i, -1)),
          },
        ]
      : []),
  ]);
  return [start, ...middle, end];
}

/** One colour for each leg of each segment. */
function legColors({ journeyKey, segments }: Journey, status: KnownStatus, warns: boolean, neutral: StopDotColorType) {
  const journeyStatus = status?.statusPacks?.[journeyKey]?.status;
  const isChanged = (segmentKey: string) => warns && status?.statusPacks?.[segmentKey]?.status === FlightStatus.Change;
  const isDelayed = (legKey: string) => warns && !!(status?.delays?.[`${legKey}departure`] ?? status?.delays?.[`${legKey}arrival`]);
  return segments.map(({ segmentKey, legs }) =>
    legs.map(({ legKey }) => {
      if (journeyStatus === FlightStatus.Cancelled) return StopDotColorType.Red;
      const warned =
        (journeyStatus === FlightStatus.Change && isChanged(segmentKey)) || (journeyStatus === FlightStatus.Delayed && isDelayed(legKey));
      return warned ? StopDotColorType.Yellow : neutral;
    }),
  );
}
