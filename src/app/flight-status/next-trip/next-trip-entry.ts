import { getTimeVariant } from '../../core/model/flights/journey-times';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';
import { DAY } from '../../core/model/time/time-lengths';
import type { NextTripDisplayData } from './next-trip-data';

/** The next trip as stored on the device. */
export interface NextTripCacheEntry {
  nextTripDisplayData: NextTripDisplayData;
  bookingKey: string;
  /** When it expires, as ISO text. */
  utcTtl: string;
  /** When the airline last confirmed the trip, in epoch milliseconds. Older versions didn't store this. */
  confirmedAt?: number;
}

/** Valid until a day after the trip has arrived. */
export function nextTripEntry(data: NextTripDisplayData, confirmedAt: number): NextTripCacheEntry {
  const last = data.statusResult.journey.segments.at(-1)?.legs.at(-1);
  const arrival = Date.parse(localTimeToUtc(data.statusResult.arrivalDisplayTimes[last?.legKey ?? '']?.time, getTimeVariant(last, false)));
  const utcTtl = new Date((arrival || confirmedAt) + DAY).toISOString();
  return { nextTripDisplayData: data, bookingKey: data.bookingKey, utcTtl, confirmedAt };
}

export const isValidEntry = (entry: NextTripCacheEntry, now: number) => Date.parse(entry.utcTtl) > now;
