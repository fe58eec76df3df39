import { getExtrasDifferences } from '../../booking/extras/differences/extras-differences';
import type { AncillaryDifferences } from '../../core/model/booking/ancillary-differences';
import type { Booking } from '../../core/model/booking/booking';
import type { ChargeChange } from '../../core/model/booking/booking-changes';
import { bookingChanges } from '../../core/model/booking/booking-changes';
import { isAncillaryFeeCode, isBagFeeCode } from '../../core/model/booking/fee-code-groups';
import { FeeCode } from '../../core/model/booking/fee-codes';
import type { TravelCommerceOrder } from '../../core/model/booking/purchase';
import { addAmounts } from '../../core/model/money/amounts';
import { getBagDifferences } from '../../core/requests/bag-differences';
import { getSeatDifferences } from '../../core/seats/seat-differences';

/** What was added and removed, and how that changes the price. */
export interface AncillaryTotal {
  total: number;
  details: AncillaryDifferences;
}

export interface AncillaryTotals {
  seats: AncillaryTotal;
  bags: AncillaryTotal;
  extras: AncillaryTotal;
}

interface Circumstances {
  order: TravelCommerceOrder | null;
  /** Wifi on board is bought on its own. */
  withWifi?: boolean;
  /** When the flights change, the refundable option is part of their price. */
  isAdjustingFlights?: boolean;
}

/** Compares a new booking with an empty one, so that everything in it counts as added. */
const NOTHING: Booking = { journeys: [], passengers: [] };

const sumChanges = (changes: readonly ChargeChange[]) =>
  addAmounts(...changes.map(({ action, amount }) => (action === 'remove' ? -Math.abs(amount) : amount)));

/** The seats, bags and extras that `booking` has gained and lost since `committed`; all of them if that is null. */
export function getAncillaryTotals(
  booking: Booking,
  committed: Booking | null,
  { order, withWifi = false, isAdjustingFlights }: Circumstances,
): AncillaryTotals {
  const changes = bookingChanges(booking, committed ?? NOTHING);
  // This adds the price of cars and priority boarding to `changes`.
  const extras = getExtrasDifferences(booking, committed, changes, withWifi, order);
  const ssrs = changes.filter(({ resource }) => resource === 'ssr');
  const isCounted = ({ code }: ChargeChange) => isAncillaryFeeCode(code) && !(isAdjustingFlights && code === FeeCode.OFOP);
  return {
    seats: { total: sumChanges(changes.filter(({ resource }) => resource === 'seat')), details: getSeatDifferences(booking, committed) },
    bags: { total: sumChanges(ssrs.filter(({ code }) => isBagFeeCode(code))), details: getBagDifferences(booking, committed) },
    extras: { total: sumChanges(ssrs.filter(isCounted)), details: extras },
  };
}
