import type { KnownStatus } from '../model/flights/journey-times';

interface Flown {
  segments: readonly { legs: readonly { legKey: string }[] }[];
}

export const getFirstLegKey = ({ segments }: Flown) => segments[0]?.legs[0]?.legKey ?? '';

export const getLastLegKey = ({ segments }: Flown) => segments.at(-1)?.legs.at(-1)?.legKey ?? '';

/** Whether a delay moves the leg's departure or arrival to a different day. */
export const getLegDelayedToNextDay = (legKey: string, status: KnownStatus) => ({
  departure: !!status?.delays?.[`${legKey}departure`]?.nextDay,
  arrival: !!status?.delays?.[`${legKey}arrival`]?.nextDay,
});

export const getJourneyDelayedToNextDay = (journey: Flown, status: KnownStatus) => ({
  departure: getLegDelayedToNextDay(getFirstLegKey(journey), status).departure,
  arrival: getLegDelayedToNextDay(getLastLegKey(journey), status).arrival,
});
