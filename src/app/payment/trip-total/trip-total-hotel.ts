import { addAmounts } from '../../core/model/money/amounts';
import type { TripTotalAddOn, TripTotalHotel } from './trip-total';

/** The chosen hotel, reduced to what determines its price. */
interface ChosenHotel {
  propertyName: string;
  numberOfNights: number;
  selectedRoom?:
    (Pick<TripTotalHotel, 'totalInclusivePrice' | 'totalExclusivePrice' | 'totalTaxesAndFees'> & { propertyFees?: number | null }) | null;
}

/** Undefined without a room: a hotel that the traveller only looks at costs nothing. */
export function toTripTotalHotel(hotel: ChosenHotel | null | undefined): TripTotalHotel | undefined {
  const room = hotel?.selectedRoom;
  if (!room) return undefined;
  const { propertyName, numberOfNights } = hotel;
  const { totalInclusivePrice, totalExclusivePrice, totalTaxesAndFees, propertyFees: dueAtProperty } = room;
  return { propertyName, numberOfNights, totalInclusivePrice, totalExclusivePrice, totalTaxesAndFees, dueAtProperty };
}

export const hotelAddOn = (hotel: TripTotalHotel): TripTotalAddOn => ({
  category: 'hotel',
  label: 'Hotel',
  amount: hotel.totalInclusivePrice,
  details: {
    name: hotel.propertyName,
    nights: hotel.numberOfNights,
    nightsAmount: hotel.totalExclusivePrice,
    taxesAndFees: hotel.totalTaxesAndFees,
    hotelTotal: addAmounts(hotel.totalInclusivePrice, hotel.dueAtProperty ?? 0),
    dueAtProperty: hotel.dueAtProperty ?? null,
  },
});
