import { getPaxFromBooking } from '../../guests/guest-counts';
import type { Booking } from '../../model/booking/booking';
import type { TravelCommerceItem } from '../../model/booking/purchase';
import { addAmounts } from '../../model/money/amounts';
import { technologyDevelopmentChargeAmount } from '../../model/money/fares';
import { RewardMultipliers } from '../../model/money/reward-multipliers';
import { getTotalTaxes } from './car-item';
import { analyticsTime } from './journey-parameters';
import type { SelectedExtras } from './selected-extras';

export function getPaxCounts(booking: Booking | null | undefined) {
  const { ADT = 0, ADC = 0, CHD = 0, INFT = 0 } = getPaxFromBooking(booking);
  return { adult_passengers: ADT + ADC, child_passengers: CHD, infant_passengers: INFT };
}

/** The charge for one guest for buying through the app; null if there is none. */
export function getTechnologyDevelopmentCharge({ journeys }: Booking) {
  const segments = journeys.flatMap((journey) => journey.segments);
  const charges = segments.map(({ fares }) => technologyDevelopmentChargeAmount(fares?.[0]?.passengerFares?.[0]?.serviceCharges));
  return addAmounts(...charges) || null;
}

/** Whether a booking is priced in money or in points, and what a point was worth. */
export const getBasis = (isPoints: boolean, pointValue: number | null, rateSource: string | null) =>
  isPoints
    ? { basis: 'points', x_rate: pointValue || null, rate_source: rateSource || null }
    : { basis: 'currency', x_rate: null, rate_source: null };

export interface SharedOptions {
  car?: TravelCommerceItem | null;
  pointValue?: number | null;
  rateSource?: string | null;
  /** Counts all points of the booking, and not only those still due. */
  useTotalPoints?: boolean;
  includeTdc?: boolean;
}

/** The fields with which most ecommerce events describe their booking. The return date is the arrival of the last journey. */
export function getSharedEcommerceObject(booking: Booking, extras: SelectedExtras | null, options: SharedOptions = {}) {
  const { car, pointValue = null, rateSource = null, useTotalPoints = false, includeTdc = false } = options;
  const { journeys, breakdown } = booking;
  const [first, last] = [journeys[0], journeys.length > 1 ? journeys.at(-1) : undefined];
  const points = (useTotalPoints ? breakdown?.totalPoints : breakdown?.pointsBalanceDue) ?? 0;
  return {
    ...getPaxCounts(booking),
    origin: first?.designator.origin,
    destination: first?.designator.destination,
    departure_date: analyticsTime(first?.designator.departure),
    return_date: analyticsTime(last?.designator.arrival),
    value: addAmounts(
      extras?.getInsurancePremium() ?? 0,
      extras?.getHotel()?.selectedRoom?.pricing?.total ?? 0,
      breakdown?.totalAmount ?? 0,
      points * (pointValue ?? RewardMultipliers.rewardToDollars),
    ),
    tax: getTotalTaxes(breakdown?.journeyTotals?.totalTax ?? 0, car),
    tdc: includeTdc ? getTechnologyDevelopmentCharge(booking) : null,
    currency: 'USD',
    ...getBasis((breakdown?.pointsBalanceDue ?? 0) > 0, pointValue, rateSource),
  };
}
