import type { Passenger } from '../../core/model/booking/booking';
import type { SeatMapUnit } from '../../core/seats/seat-map';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { UnitAvailability, UnitType } from '../../core/seats/unit-codes';

export type SeatStatus = 'available' | 'selected' | 'unavailable' | 'display-only' | 'reserved-for-pnr';

/** Who sits where on the map shown. */
export interface Seating {
  passengers: readonly Passenger[];
  /** Chosen now, and held before this visit. */
  selectedSeats: readonly SeatSelection[];
  originalSelectedSeats: readonly SeatSelection[];
  displayOnly: boolean;
}

const { CheckedIn, HeldForThisSession, Open, ReservedForPnr, Unknown } = UnitAvailability;
const FREE_TO_PICK: readonly (UnitAvailability | undefined)[] = [Open, HeldForThisSession, ReservedForPnr];

const holderOf = ({ unitKey }: SeatMapUnit, seats: readonly SeatSelection[]) => seats.find(({ unit }) => unit.unitKey === unitKey);

/** What a guest's seat shows: the initials, or a number while the guest has no name. Empty for a seat that nobody chose. */
export function getPassengerInitials(unit: SeatMapUnit, { selectedSeats, passengers }: Pick<Seating, 'selectedSeats' | 'passengers'>) {
  const holder = holderOf(unit, selectedSeats);
  if (!holder) return '';
  const { first, last } = holder.name ?? {};
  const initials = `${first?.charAt(0) ?? ''}${last?.charAt(0) ?? ''}`;
  if (initials && !last?.includes('Guest')) return initials;
  return `G${passengers.findIndex(({ passengerKey }) => passengerKey === holder.passengerKey) + 1}`;
}

/** How a seat stands; nothing for a gap in the row. */
export function statusOf(unit: SeatMapUnit, seating: Seating): SeatStatus | null {
  const { availability, text } = unit;
  if (unit.type === UnitType.LabelRuler) return null;
  const { selectedSeats, originalSelectedSeats, passengers, displayOnly } = seating;
  const holder = holderOf(unit, selectedSeats);
  const isOwn = passengers.some(({ passengerKey }) => passengerKey === holder?.passengerKey);
  // A checked-in guest who chose another seat may come back to this one.
  const isLeft = availability === CheckedIn && !holder && !!holderOf(unit, originalSelectedSeats);
  if (displayOnly) {
    if (isOwn || availability === ReservedForPnr) return 'reserved-for-pnr';
    if (availability === Open) return text ? null : 'display-only';
  } else if (isOwn || isLeft || FREE_TO_PICK.includes(availability)) return holder ? 'selected' : 'available';
  return availability === Unknown ? null : 'unavailable';
}
