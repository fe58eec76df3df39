import type { HotelRate, HotelRoomRecord, OccupancyPricing, PricingByOccupancy } from '../../core/model/hotels/hotel-record';

/** What a room costs, in dollars. */
export interface HotelRoomPricing {
  refundable: string;
  /** For one night on average, without taxes. */
  baseRate: number;
  /** What it cost before a deal took something off; 0 without one. */
  discountedTotal: number;
  /** With taxes and fees. */
  total: number;
}

type Priced = Pick<HotelRate, 'refundable' | 'occupancy_pricing'>;
type Totals = NonNullable<OccupancyPricing['totals']>;

/** An amount as the partner writes it; 0 for what is none. */
export function safeConvertToNumber(value: unknown): number {
  const amount = typeof value === 'string' || typeof value === 'number' ? Number(value) : NaN;
  return amount > 0 ? amount : 0;
}

export const amountIn = (pricing: OccupancyPricing | undefined, total: keyof Totals) =>
  safeConvertToNumber(pricing?.totals?.[total]?.request_currency?.value);

/** The prices for those who stay: the first entry, for the app asks for one room. */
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
  };
}

// A rate without a readable price isn't free: it comes last.
const costOf = (rate: HotelRate) => getPricing(rate).total || Infinity;

/** The room's cheapest rate; of equal ones the first. */
export const getRate = ({ rates }: HotelRoomRecord): HotelRate | undefined =>
  (rates ?? [])
    .filter(({ occupancy_pricing: pricing }) => pricing)
    .reduce<HotelRate | undefined>((best, rate) => (best && costOf(best) <= costOf(rate) ? best : rate), undefined);

export const getBedGroup = (rate: HotelRate | undefined) => Object.values(rate?.bed_groups ?? {})[0];

/** The cheapest way to stay at a hotel. */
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
