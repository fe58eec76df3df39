import type { Passenger } from '../../core/model/booking/booking';
import { getUnitSeatSpot, getUnitSeatType } from '../../core/seats/seat-class';
import type { SeatMapUnit } from '../../core/seats/seat-map';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { UnitAvailability } from '../../core/seats/unit-codes';

export type SeatStatus = 'available' | 'selected' | 'unavailable' | 'display-only' | 'reserved-for-pnr';

/** The guests and their seats on this map. */
export interface Seating {
  passengers: readonly Passenger[];
  selectedSeats: readonly SeatSelection[];
  /** The guests' seats before this visit. */
  originalSelectedSeats: readonly SeatSelection[];
  displayOnly: boolean;
  familyRows?: { first: number; last: number } | null;
}

/** Whether a guest can pick a seat with this status. */
export const canPick = (status: SeatStatus) => status === 'available' || status === 'selected';

const { CheckedIn, HeldForThisSession, Open, ReservedForPnr, Unknown } = UnitAvailability;
const OPEN_TO_GUESTS: readonly (UnitAvailability | undefined)[] = [Open, HeldForThisSession, ReservedForPnr];

const findHolder = ({ unitKey }: SeatMapUnit, seats: readonly SeatSelection[]) => seats.find(({ unit }) => unit.unitKey === unitKey);

/** A guest's initials, or a number for a guest without a name. */
export function getPassengerInitials({ name, passengerKey }: Passenger | SeatSelection, passengers: readonly Passenger[]) {
  const initials = `${name?.first?.charAt(0) ?? ''}${name?.last?.charAt(0) ?? ''}`;
  if (initials && !name?.last?.includes('Guest')) return initials;
  return `G${passengers.findIndex((guest) => guest.passengerKey === passengerKey) + 1}`;
}

function statusOf({ availability, text }: SeatMapUnit, holder: SeatSelection | undefined, wasHeld: boolean, seating: Seating) {
  const isOwn = seating.passengers.some(({ passengerKey }) => passengerKey === holder?.passengerKey);
  if (seating.displayOnly) {
    if (isOwn || availability === ReservedForPnr) return 'reserved-for-pnr';
    if (availability === Open) return text ? null : 'display-only';
  } else {
    // A guest who has checked in and then chosen another seat may return to the old one.
    const isLeft = availability === CheckedIn && wasHeld && !holder;
    if (isOwn || isLeft || OPEN_TO_GUESTS.includes(availability)) return holder ? 'selected' : 'available';
  }
  return availability === Unknown ? null : 'unavailable';
}

const signed = (price: number) => `${price < 0 ? '−' : ''}$${Math.abs(price)}`;

/** A seat's status, the text on it, and both in words for screen readers. Null for a gap in the row. */
export function describeSeat(unit: SeatMapUnit, price: number, seating: Seating) {
  const holder = findHolder(unit, seating.selectedSeats);
  const status: SeatStatus | null = statusOf(unit, holder, !!findHolder(unit, seating.originalSelectedSeats), seating);
  if (!status) return null;
  const initials = holder ? getPassengerInitials(holder, seating.passengers) : '';
  // Guests without a name are all called the same, so screen readers also read the number on the seat.
  const number = /^G\d/.test(initials) ? initials : '';
  const guest = [holder?.name?.first, holder?.name?.last, number].filter(Boolean).join(' ') || 'you';
  const { first, last } = seating.familyRows ?? { first: Infinity, last: 0 };
  const section = unit.y >= first && unit.y <= last ? ['Family Section'] : [];
  const state = {
    available: [...section, signed(price), 'available'],
    selected: [signed(holder?.unit.price ?? price), `selected for ${guest}`],
    unavailable: [],
    'display-only': ['available'],
    'reserved-for-pnr': [`reserved for ${guest}`],
  }[status];
  return {
    status,
    text: status === 'available' ? signed(price) : initials,
    details: [getUnitSeatSpot(unit)?.toLowerCase(), getUnitSeatType(unit), ...state].join(', '),
    holder,
  };
}
