import { errorCodeOf } from '../../../core/api/failure';
import type { CarAvailability } from '../../../travel-commerce/api/car-availability';
import type { CarRentalDiscount, CarRentalOffer } from '../../../travel-commerce/cars/car-offers';
import { isServed, parseCarAvailability, savingsIn } from '../../../travel-commerce/cars/car-offers';

/** What a search for cars has found. */
export interface CarRentalInfo {
  /** There are cars at the place at all, if not for these dates. */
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

/** Other dates than those refused may do. */
export const carRentalInfoAfter = (failure: unknown): CarRentalInfo => ({
  ...NO_CARS,
  carRentalsSupported: errorCodeOf(failure) === 'InvalidDates',
});
