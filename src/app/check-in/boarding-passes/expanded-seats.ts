import type { BookingComment } from '../../core/model/booking/booking';
import { formatDateTime } from '../../core/model/time/station-time';
import type { PassSegment } from '../saved-passes/boarding-pass';

const UPGRADE = 'TavroBid Seat Upgrade - ';

/** The extra seats that a guest won in a bid, as the airline notes them in the booking's comments: "12D, 12E". */
export function expandedSeats({ designator, identifier, legs }: PassSegment, comments: readonly BookingComment[]): string {
  const day = formatDateTime(designator.departure, 'DDMMMYY').toUpperCase();
  const number = `${identifier?.carrierCode ?? ''} ${identifier?.identifier ?? ''}${identifier?.opSuffix ?? ''}`;
  const flight = `${day} ${number} ${designator.origin}-${designator.destination}`;
  const wanted = new Set(legs.map(({ seat }) => `${flight} - Expanded Space ${seat?.designator ?? ''}`));
  return [...new Set([...wanted].flatMap((text) => seatsBehind(text, comments)))].join(', ');
}

/** The last comment about a seat counts. */
function seatsBehind(text: string, comments: readonly BookingComment[]): string[] {
  for (const comment of [...comments].reverse()) {
    const [, ...upgrade] = (comment.text ?? '').split(UPGRADE);
    const [, after = ''] = upgrade.join(UPGRADE).split(` - ${text} [`);
    const list = /^([\dA-Z,]+)\]/.exec(after)?.[1];
    if (list) return list.split(',').filter(Boolean);
  }
  return [];
}
