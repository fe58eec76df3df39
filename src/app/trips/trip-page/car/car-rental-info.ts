import { errorCodeOf } from '../../../core/api/failure';
import type { CarAvailability } from '../../../travel-commerce/api/car-availability';
import type { CarRentalDiscount, CarRentalOffer } from '../../../travel-commerce/cars/car-offers';
import { isServed, parseCarAvailability, savingsIn } from '../../../travel-commerce/cars/car-offers';

/** The result of a search for cars. */
export interface CarRentalInfo {
  /** Whether cars can be rented at this location at all, even if there are none for these dates. */
  carRentalsSupported: boolean;
  availableCars: readonly CarRentalOffer[];
  carDiscounts: readonly CarRentalDiscount[];
}

export const NO_CARS: CarRentalInfo = { carRentalsSupported: false, availableCars: [], carDiscounts: [] };

export function carRentalInfoOf(answer: CarAvailability | null | undefined): CarRentalInfo {
  const carRentalsSupported = isServed(answer);
  return {
    carRentalsSupported,
    availableCars: parseCarAvailability(answer),
    carDiscounts: carRentalsSupported ? savingsIn(answer) : [],
  };
}

/** If only the dates were refused, other dates may work. */
export const carRentalInfoAfter = (failure: unknown): CarRentalInfo => ({
  ...NO_CARS,
  carRentalsSupported: errorCodeOf(failure) === 'InvalidDates',
});
