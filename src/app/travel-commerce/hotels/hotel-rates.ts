import type { HotelRate, HotelRoomRecord, OccupancyPricing, PricingByOccupancy } from '../../core/model/hotels/hotel-record';

/** A room's prices, in dollars. */
export interface HotelRoomPricing {
  refundable: string;
  /** The average price per night, without taxes. */
  baseRate: number;
  /** The price before a deal's discount; 0 without a deal. */
  discountedTotal: number;
  /** With taxes and fees, except for those paid at the hotel. */
  total: number;
  /** What guests pay at the hotel, on top of the total. */
  propertyFees: number;
}

type Priced = Pick<HotelRate, 'refundable' | 'occupancy_pricing'>;
type Totals = NonNullable<OccupancyPricing['totals']>;

/** Reads an amount from the partner; 0 if it isn't a valid one. */
export function safeConvertToNumber(value: unknown): number {
  const amount = typeof value === 'string' || typeof value === 'number' ? Number(value) : NaN;
  return amount > 0 ? amount : 0;
}

export const amountIn = (pricing: OccupancyPricing | undefined, total: keyof Totals) =>
  safeConvertToNumber(pricing?.totals?.[total]?.request_currency?.value);

/** The prices for the guests: the first entry, because the app requests one room. */
export function getOccupancyPricing(pricing: PricingByOccupancy | null | undefined): OccupancyPricing | undefined {
  const [first] = Object.entries(pricing ?? {}).filter(([key]) => key);
  return first?.[1] ?? undefined;
}

/** Also reads the new price in the answer of a price check. */
export function getPricing(rate: Priced | undefined): HotelRoomPricing {
  const pricing = getOccupancyPricing(rate?.occupancy_pricing);
  return {
    refundable: rate?.refundable ? 'Refundable' : 'Non-refundable',
    baseRate: amountIn(pricing, 'exclusive') / (pricing?.nightly?.length || 1),
    discountedTotal: amountIn(pricing, 'inclusive_strikethrough'),
    total: amountIn(pricing, 'inclusive'),
    propertyFees: amountIn(pricing, 'property_fees'),
  };
}

// A rate without a readable price isn't free: it comes last.
const costOf = (rate: HotelRate) => getPricing(rate).total || Infinity;

/** The room's cheapest rate, or the first of several. */
export const getRate = ({ rates }: HotelRoomRecord): HotelRate | undefined =>
  (rates ?? [])
    .filter(({ occupancy_pricing: pricing }) => pricing)
    .reduce<HotelRate | undefined>((best, rate) => (best && costOf(best) <= costOf(rate) ? best : rate), undefined);

export const getBedGroup = (rate: HotelRate | undefined) => Object.values(rate?.bed_groups ?? {})[0];

/** A hotel's cheapest room and rate. */
export interface LowestCostRoom {
  room: HotelRoomRecord;
  rate: HotelRate;
  pricing: HotelRoomPricing;
}

export function getLowestCostRoom(rooms: readonly HotelRoomRecord[]): LowestCostRoom | undefined {
  const offers = rooms.flatMap((room) => {
    const rate = getRate(room);
    const pricing = getPricing(rate);
    return rate && pricing.total ? [{ room, rate, pricing }] : [];
  });
  return offers.reduce<LowestCostRoom | undefined>(
    (best, each) => (best && best.pricing.total <= each.pricing.total ? best : each),
    undefined,
  );
}
