import type { Booking } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { countInfants } from '../../core/model/booking/booking-predicates';
import { byBundleCode } from '../../core/model/booking/bundles';
import { checkPetRestriction } from '../../core/seats/booked-seats';
import { getUnitSeatClass, SEAT_CLASSES, SeatClass } from '../../core/seats/seat-class';
import type { SeatMapUnit } from '../../core/seats/seat-map';
import { getPassengerGroupFee, unitsOfSeatMap } from '../../core/seats/seat-map';
import type { SeatSelection, SeatTap } from '../../core/seats/seat-selection';
import { UnitAvailability } from '../../core/seats/unit-codes';
import { NotificationType } from '../../platform/notifications/notification-service';
import type { FlightSeats } from './flight-seats';

/** The flight being shown, and its chosen seats. */
export interface Cabin {
  booking: Booking;
  flight: FlightSeats;
  seatMapIndex: number;
  selectedSeats: readonly SeatSelection[];
  /** The seats already paid for. */
  originalSeats: readonly SeatSelection[];
}

export type SeatVerdict =
  | { is: 'refused'; text: string; type: NotificationType }
  /** The page explains why, or asks first. */
  | { is: 'pet' | 'exitRow' }
  /** `inferiorTo` is the better class that the guest's bundle includes, if it still has seats. */
  | { is: 'added' | 'moved' | 'released'; selectedSeats: SeatSelection[]; inferiorTo?: SeatClass };

/** The better class of seat that a bundle includes, if any. */
export const upgradedSeatClasses = byBundleCode(({ seat }) => seat && SEAT_CLASSES[seat]);

/** From best to most basic. */
const CLASSES: readonly (SeatClass | '' | undefined)[] = [SeatClass.BUSINESS, SeatClass.PREMIUM, SeatClass.ECONOMY];

const refusal = (text: string, type = NotificationType.Error): SeatVerdict => ({ is: 'refused', text, type });
const TOO_LATE = refusal('Seat removals and downgrades are not allowed within 24 hours of departure.', NotificationType.Info);

/**
 * Decides what pressing a seat does. The first rule that applies wins. After an exit row is confirmed, all the other rules are checked
 * again.
 */
export function judgeSeat(tap: SeatTap, cabin: Cabin, exitRowConfirmed = false): SeatVerdict {
  const { booking, flight, selectedSeats, originalSeats } = cabin;
  const { segmentKey } = flight.segment;
  const { passengerKey, unit } = tap;
  if (!checkPetRestriction(booking, tap, segmentKey)) return { is: 'pet' };

  const guest = booking.passengers.find(({ value }) => value.passengerKey === passengerKey)?.value;
  const isExitRow = unit.properties.some(({ code }) => code === 'EXITROW');
  const onFlight = (seat: SeatSelection) => seat.segmentKey === segmentKey;
  const holder = selectedSeats.find((seat) => onFlight(seat) && seat.unit.unitKey === unit.unitKey);
  // Guests who should never have got their seat can give it back.
  const isOwn = holder?.passengerKey === passengerKey;
  if (!isOwn && guest?.infant && twoADTsWithInfants(tap, cabin))
    return refusal('Two adults each with an infant in arms are not allowed in the same row.');
  if (!isOwn && guest?.infant && isExitRow)
    return refusal('Please choose a different seat. For safety reasons, Guests traveling with infants can’t sit in exit rows.');
  if (!isOwn && guest?.passengerTypeCode === PAXTypes.CHD && isExitRow)
    return refusal('Please choose a different seat. For safety reasons, children can’t sit in exit rows.');

  const paid = originalSeats.filter(onFlight);
  const isOthers = paid.some((seat) => seat.unit.unitKey === unit.unitKey && seat.passengerKey !== passengerKey);
  if (unit.availability === UnitAvailability.CheckedIn && isOthers)
    return refusal('That seat has already been checked in by another passenger. Only that passenger can reselect this seat.');

  const paidSeatOf = (key: string) => paid.find((seat) => seat.passengerKey === key);
  if (holder) {
    if (!flight.canRemove && paidSeatOf(holder.passengerKey)) return TOO_LATE;
    return { is: 'released', selectedSeats: selectedSeats.filter((seat) => seat !== holder) };
  }
  if (isExitRow && !exitRowConfirmed) return { is: 'exitRow' };

  const chosen: SeatSelection = { ...tap, segmentKey, seatMapIndex: cabin.seatMapIndex };
  const current = selectedSeats.find((seat) => onFlight(seat) && seat.passengerKey === passengerKey);
  if (current) {
    const before = paidSeatOf(passengerKey)?.unit;
    const isDowngrade = before && (unit.price ?? 0) < (before.price ?? 0) && unit.designator !== before.designator;
    if (!flight.canRemove && isDowngrade) return TOO_LATE;
    return { is: 'moved', selectedSeats: selectedSeats.map((seat) => (seat === current ? chosen : seat)) };
  }
  return { is: 'added', selectedSeats: [...selectedSeats, chosen], inferiorTo: findBetterClass(tap, cabin) };
}

const rowOf = ({ designator }: SeatMapUnit) => designator?.slice(0, -1);
const isLeft = ({ designator }: SeatMapUnit) => /[AC]/.test(designator ?? '');
const isSameSide = (a: SeatMapUnit, b: SeatMapUnit) => rowOf(a) === rowOf(b) && isLeft(a) === isLeft(b);

/**
 * Whether another guest with a lap infant sits on the same side of the row, where there is only one spare oxygen mask. If there are fewer
 * free sides than infants, the rule is waived and the crew finds the seats.
 */
function twoADTsWithInfants({ unit, passengerKey }: SeatTap, { booking, flight, selectedSeats }: Cabin) {
  const open = (flight.seatMap ? unitsOfSeatMap(flight.seatMap.seatMap) : []).filter(
    ({ availability, designator }) => availability === UnitAvailability.Open && designator,
  );
  const openSides = new Set(open.map((each) => `${rowOf(each)}${isLeft(each)}`));
  if (openSides.size < countInfants(booking.passengers)) return false;
  const carriesInfant = (key: string) => booking.passengers.some(({ value }) => value.passengerKey === key && value.infant);
  return selectedSeats.some(
    (seat) =>
      seat.segmentKey === flight.segment.segmentKey &&
      seat.passengerKey !== passengerKey &&
      seat.unit.unitKey !== unit.unitKey &&
      isSameSide(seat.unit, unit) &&
      carriesInfant(seat.passengerKey),
  );
}

/** The better class that the guest's bundle includes, if this seat is in a lower one and that class still has free seats. */
function findBetterClass({ unit, passengerKey }: SeatTap, { booking, flight, selectedSeats }: Cabin): SeatClass | undefined {
  const place = booking.passengers.findIndex(({ value }) => value.passengerKey === passengerKey);
  const included = upgradedSeatClasses[flight.bundleCodes[place] ?? ''];
  const { seatMap } = flight;
  if (!included || !seatMap || CLASSES.indexOf(unit.seatClass) <= CLASSES.indexOf(included)) return undefined;
  const isFree = (each: SeatMapUnit) =>
    each.availability === UnitAvailability.Open &&
    getUnitSeatClass(each) === included &&
    !getPassengerGroupFee(seatMap, passengerKey, each.group) &&
    !selectedSeats.some((seat) => seat.segmentKey === flight.segment.segmentKey && seat.unit.unitKey === each.unitKey);
  return unitsOfSeatMap(seatMap.seatMap).some(isFree) ? included : undefined;
}
