import { clock } from './clock';
import { between, chance } from './seed';
import { noRentalCars } from './special-cases';
import { stationOf } from './stations';
import { DAY, localTime } from './time';

/** The companies, by their codes. */
export const companies = { ZD: 'Budget', ZI: 'Avis' } as const;
export type Company = keyof typeof companies;

interface Model {
  className: string;
  name: string;
  seats: number;
  doors: number;
  bags: readonly [large: number, small: number];
  mpg: number;
  /** Cents a day. */
  price: number;
}

const table = `
ECAR | Economy | Kia Rio | 5 4 1 1 36 3900
CCAR | Compact | Nissan Versa | 5 4 1 2 35 4100
ICAR | Intermediate | Toyota Corolla | 5 4 2 1 34 4400
FCAR | Full Size | Toyota Camry | 5 4 2 2 32 5200
IFAR | Intermediate SUV | Hyundai Tucson | 5 4 2 2 29 6100
STAR | Convertible | Ford Mustang | 4 2 1 1 25 8800
MVAR | Minivan | Chrysler Pacifica | 7 4 3 2 22 9400
FFAR | Full Size SUV | Chevrolet Tahoe | 7 4 3 3 18 11800`;

function readModel(line: string): [string, Model] {
  const [category, className, name, numbers] = line.split(' | ') as [string, string, string, string];
  const [seats, doors, large, small, mpg, price] = numbers.split(' ').map(Number) as [number, number, number, number, number, number];
  return [category, { className, name, seats, doors, bags: [large, small], mpg, price }];
}

/** What can be rented, by category. */
export const models: Record<string, Model> = Object.fromEntries(table.trim().split('\n').map(readModel));

/** Where and when, in the place's own time. */
export interface Stay {
  place: string;
  pickUp: string;
  dropOff: string;
}

export interface Offer extends Stay {
  company: Company;
  category: string;
}

export interface Driver {
  /** The driver's place in the rental. */
  key: string;
  isPrimary: boolean;
  [field: string]: unknown;
}

/** A car in an order. */
export interface Rental extends Offer {
  key: string;
  /** What the next commit makes of it. */
  next: 'create' | 'cancel' | 'nothing';
  driver: Driver;
  /** Where its picture stands. */
  picture: string;
  /** The company's, once it is booked. */
  confirmation?: string;
  cancelledAt?: string;
}

/** The cars that a session has chosen or taken up, and who rents them. */
export interface Order {
  rentals: Rental[];
  customer: Record<string, unknown> | null;
}

export const emptyOrder = (): Order => ({ rentals: [], customer: null });

const hasPassed = ({ place, pickUp }: Stay) => pickUp < localTime(clock.now(), stationOf(place).zone);

/** Whether one can be without a car at these times: a car is neither picked up yesterday nor returned before. */
export const areBadDates = (stay: Stay) => hasPassed(stay) || !(stay.dropOff > stay.pickUp);

/** Some categories are out at one of the two companies, and none is offered where there are no cars. */
export function offersFor(stay: Stay): Offer[] {
  if (stay.place === noRentalCars.station) return [];
  return (Object.keys(companies) as Company[]).flatMap((company) =>
    Object.keys(models)
      .filter((category) => category === 'ECAR' || chance('car', stay.place, stay.pickUp.slice(0, 10), company, category) > 0.2)
      .map((category) => ({ ...stay, company, category })),
  );
}

/** What a rental costs, in cents. `compared` is what the company asks elsewhere. */
export function priceOf({ place, pickUp, dropOff, company, category }: Offer) {
  const days = Math.ceil((Date.parse(`${dropOff}Z`) - Date.parse(`${pickUp}Z`)) / DAY);
  const list = Math.round(days * models[category]!.price * between(0.85, 1.3, 'car price', place, company, category));
  const [taxes, fees] = [Math.round(list * 0.0825), days * 325 + 450];
  const total = list + taxes + fees;
  return { list, taxes, fees, total, compared: Math.round(total * between(0.95, 1.2, 'car elsewhere', place, company, category)) };
}

export const isCancelled = ({ next, cancelledAt }: Rental) => next === 'cancel' || !!cancelledAt;

/** What the rentals cost that somebody will have, in cents. */
export const totalOf = (rentals: readonly Rental[] = []) =>
  rentals.filter((rental) => !isCancelled(rental)).reduce((sum, rental) => sum + priceOf(rental).total, 0);

/** What a booking has once an order's new cars come to it; those it had stay. */
export function joinRentals(booked: readonly Rental[] = [], { rentals }: Order): Rental[] {
  return structuredClone([
    ...booked.filter(({ confirmation }) => confirmation),
    ...rentals.filter(({ next, confirmation }) => next === 'create' && !confirmation),
  ]);
}

/** The companies book and cancel what a commit tells them. */
export function settle(rentals: readonly Rental[] = []) {
  for (const rental of rentals) {
    if (rental.next === 'cancel') rental.cancelledAt = clock.iso();
    rental.confirmation ??= `${rental.company}${rental.key.replace(/\W/g, '').slice(0, 8).toUpperCase()}`;
    rental.next = 'nothing';
  }
}

/** Once a booking is committed, the order that it came from tells of its rentals as they are now. */
export function followBooking(order: Order, booked: readonly Rental[] = []) {
  order.rentals = order.rentals.map((rental) => structuredClone(booked.find(({ key }) => key === rental.key) ?? rental));
}

/** Marks the rental that a booking has as cancelled, or takes all marks back. */
export function markCancelled(rentals: readonly Rental[] = [], key?: string) {
  for (const rental of rentals) {
    if (key === undefined && rental.next === 'cancel') rental.next = 'nothing';
    if (rental.key === key) rental.next = 'cancel';
  }
}
