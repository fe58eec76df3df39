/** The number of cars on one page of the carousel on wide screens. */
const CARS_ON_A_PAGE = 4;

export const carouselPageCount = (cars: readonly unknown[]) => Math.ceil(cars.length / CARS_ON_A_PAGE);

export const carouselDisplayCars = <Car>(cars: readonly Car[], page: number): Car[] =>
  cars.slice(page * CARS_ON_A_PAGE, (page + 1) * CARS_ON_A_PAGE);

/** The cars, divided into pages. */
export const carouselPages = <Car>(cars: readonly Car[]): Car[][] =>
  Array.from({ length: carouselPageCount(cars) }, (_, page) => carouselDisplayCars(cars, page));
