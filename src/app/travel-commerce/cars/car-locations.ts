import type { TravelCommerceItem, TravelCommerceLocation } from '../../core/model/booking/purchase';
import type { CarQuote, DeskAddress } from '../api/car-availability';

/** Where a car is picked up or dropped off, with the desk's address. */
export type CarRentalLocation = TravelCommerceLocation & DeskAddress & { phoneNumber?: string | null };

export interface CarRentalLocationInfo {
  pickUpLocation: CarRentalLocation;
  dropOffLocation: CarRentalLocation;
}

type Desk = (DeskAddress & { phoneWork?: string | null }) | null | undefined;

function locationsAt(locations: TravelCommerceLocation[] | null | undefined, desk: Desk): CarRentalLocationInfo {
  const [pickUpLocation, dropOffLocation] = [0, 1].map((i) => ({
    ...locations?.[i],
    ...desk,
    ...(desk?.phoneWork && { phoneNumber: desk.phoneWork }),
  })) as [CarRentalLocation, CarRentalLocation];
  return { pickUpLocation, dropOffLocation };
}

/** The locations of a car in the order. */
export const locationsOfItem = ({ orderItemLocationList, orderItemAddress }: TravelCommerceItem) =>
  locationsAt(orderItemLocationList, orderItemAddress);

/** The locations of a car that was just quoted. */
export const locationsOfQuote = ({ itemQuoteList }: CarQuote) =>
  locationsAt(itemQuoteList?.[0]?.locationAvailabilityList, itemQuoteList?.[0]?.itemQuoteAddress);
