import type { Passenger } from '../../core/model/booking/booking';
import { getUnitSeatSpot, getUnitSeatType } from '../../core/seats/seat-class';
import type { SeatMapUnit } from '../../core/seats/seat-map';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { UnitAvailability } from '../../core/seats/unit-codes';

export type SeatStatus = 'available' | 'selected' | 'unavailable' | 'display-only' | 'reserved-for-pnr';

/** Who sits where on the map shown. */
export interface Seating {
  passengers: readonly Passenger[];
  selectedSeats: readonly SeatSelection[];
  /** Held before this visit. */
  originalSelectedSeats: readonly SeatSelection[];
  displayOnly: boolean;
}

/** Whether a guest may pick a seat that stands so. */
export const canPick = (status: SeatStatus) => status === 'available' || status === 'selected';

const { CheckedIn, HeldForThisSession, Open, ReservedForPnr, Unknown } = UnitAvailability;
const OPEN_TO_GUESTS: readonly (UnitAvailability | undefined)[] = [Open, HeldForThisSession, ReservedForPnr];

const findHolder = ({ unitKey }: SeatMapUnit, seats: readonly SeatSelection[]) => seats.find(({ unit }) => unit.unitKey === unitKey);

/** Initials, or a number for a guest without a name. */
export function getPassengerInitials({ name, passengerKey }: SeatSelection, passengers: readonly Passenger[]) {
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
    // A guest who checked in and then chose another seat may come back.
    const isLeft = availability === CheckedIn && wasHeld && !holder;
    if (isOwn || isLeft || OPEN_TO_GUESTS.includes(availability)) return holder ? 'selected' : 'available';
  }
  return availability === Unknown ? null : 'unavailable';
}

const signed = (price: number) => `${price < 0 ? '−' : ''}$${Math.abs(price)}`;

/** How a seat stands, what is written on it, and both in words. Nothing for a gap in the row. */
export function describeSeat(unit: SeatMapUnit, price: number, seating: Seating) {
  const holder = findHolder(unit, seating.selectedSeats);
  const status: SeatStatus | null = statusOf(unit, holder, !!findHolder(unit, seating.originalSelectedSeats), seating);
  if (!status) return null;
  const initials = holder ? getPassengerInitials(holder, seating.passengers) : '';
  // Guests who aren't named yet are all called the same: the number on the seat tells them apart.
  const number = /^G\d/.test(initials) ? initials : '';
  const guest = [holder?.name?.first, holder?.name?.last, number].filter(Boolean).join(' ') || 'you';
  const state = {
    available: [signed(price), 'available'],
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
