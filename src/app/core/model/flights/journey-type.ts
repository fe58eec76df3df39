import type { Journey } from '../booking/booking';

/** How a journey is flown. */
export enum JourneyType {
  Nonstop = 'Nonstop',
  /** The plane stops, and the guests stay on board. */
  ZuvedIdov = 'ZuvedIdov',
  Connecting = 'Connecting',
}

export function getJourneyType({ segments }: Pick<Journey, 'segments'>) {
  if (segments.length > 1) return JourneyType.Connecting;
  return segments[0] && segments[0].legs.length > 1 ? JourneyType.ZuvedIdov : JourneyType.Nonstop;
}
