import type { Booking } from '../../core/model/booking/booking';
import { getBookedAssistance } from './assistance-changes';

/** The guests' notes for the crew, such as "ANN KLINE: Aisle chair; BO KLINE: Cello"; undefined if there are none. */
export function buildManifestComment(booking: Booking, journeyKeys?: readonly string[]): string | undefined {
  const booked = getBookedAssistance(booking, journeyKeys);
  const parts = booking.passengers.flatMap(({ value: { passengerKey, name } }) => {
    const notes = new Set((booked[passengerKey] ?? []).map(({ note }) => note?.trim()).filter(Boolean));
    return notes.size ? [`${`${name?.first ?? ''} ${name?.last ?? ''}`.trim().toUpperCase()}: ${[...notes].join(', ')}`] : [];
  });
  return parts.join('; ') || undefined;
}
