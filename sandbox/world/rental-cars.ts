import { clock } from './clock';
import { between, chance } from './seed';
import { noRentalCars, rentalHabits } from './special-cases';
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
  /** In cents per day. */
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

/** Place and times of a rental, in the place's local time. */
export interface Stay {
  place: string;
  pickUp: string;
  dropOff: string;
}

export interface Offer extends Stay {
  company: Company;
  category: string;
  /** The factor by which the price has changed since the car was offered. */
  priceTimes?: number;
}

export interface Driver {
  /** Identifies the driver within the rental. */
  key: string;
  isPrimary: boolean;
  [field: string]: unknown;
}

/** A car in an order. */
export interface Rental extends Offer {
  key: string;
  /** What the next commit does with it. */
  next: 'create' | 'cancel' | 'nothing';
  driver: Driver;
  /** The address of its picture. */
  picture: string;
  /** The company's confirmation number, once the car is booked. */
  confirmation?: string;
  cancelledAt?: string;
}

/** The cars that a session has chosen or loaded, and the customer who rents them. */
export interface Order {
  rentals: Rental[];
  customer: Record<string, unknown> | null;
}

export const emptyOrder = (): Order => ({ rentals: [], customer: null });

const hasPassed = ({ place, pickUp }: Stay) => pickUp < localTime(clock.now(), stationOf(place).zone);

/** Whether no car can be rented at these times, because the pick-up is in the past or the return isn't after it. */
export const areBadDates = (stay: Stay) => hasPassed(stay) || !(stay.dropOff > stay.pickUp);

/** The cars for a stay. Some categories are sold out at one of the two companies, and one station has no rental cars. */
export function offersFor(stay: Stay): Offer[] {
  if (stay.place === noRentalCars.station) return [];
  return (Object.keys(companies) as Company[]).flatMap((company) =>
    Object.keys(models)
      .filter((category) => category === 'ECAR' || chance('car', stay.place, stay.pickUp.slice(0, 10), company, category) > 0.2)
      .map((category) => ({ ...stay, company, category })),
  );
}

/** What the airline charges for a rental, in cents. `atDesk` is on top of that, and `compared` is the company's price elsewhere. */
export function priceOf({ place, pickUp, dropOff, company, category, priceTimes = 1 }: Offer) {
  const days = Math.ceil((Date.parse(`${dropOff}Z`) - Date.parse(`${pickUp}Z`)) / DAY);
  const list = Math.round(days * models[category]!.price * priceTimes * between(0.85, 1.3, 'car price', place, company, category));
  const [taxes, fees] = [Math.round(list * 0.0825), days * 325 + 450];
  const whole = list + taxes + fees;
  const atDesk = rentalHabits[category]?.hasFeesAtDesk ? fees : 0;
  const compared = Math.round(whole * between(0.95, 1.2, 'car elsewhere', place, company, category));
  return { list, taxes, fees, total: whole - atDesk, atDesk, compared };
}

export const isCancelled = ({ next, cancelledAt }: Rental) => next === 'cancel' || !!cancelledAt;

/** The price of all rentals that aren't cancelled, in cents. */
export const totalOf = (rentals: readonly Rental[] = []) =>
  rentals.filter((rental) => !isCancelled(rental)).reduce((sum, rental) => sum + priceOf(rental).total, 0);

/** The cars that are already booked, together with the new ones from an order. */
export function joinRentals(booked: readonly Rental[] = [], { rentals }: Order): Rental[] {
  return structuredClone([
    ...booked.filter(({ confirmation }) => confirmation),
    ...rentals.filter(({ next, confirmation }) => next === 'create' && !confirmation),
  ]);
}

/** Books and cancels cars with the companies, as a commit requires. */
export function settle(rentals: readonly Rental[] = []) {
  for (const rental of rentals) {
    if (rental.next === 'cancel') rental.cancelledAt = clock.iso();
    rental.confirmation ??= `${rental.company}${rental.key.replace(/\W/g, '').slice(0, 8).toUpperCase()}`;
    rental.next = 'nothing';
  }
}

/** Updates an order with its booking's rentals after a commit. */
export function followBooking(order: Order, booked: readonly Rental[] = []) {
  order.rentals = order.rentals.map((rental) => structuredClone(booked.find(({ key }) => key === rental.key) ?? rental));
}

/** Marks the rental with this key for cancellation, or removes all such marks if there is no key. */
export function markCancelled(rentals: readonly Rental[] = [], key?: string) {
  for (const rental of rentals) {
    if (key === undefined && rental.next === 'cancel') rental.next = 'nothing';
    if (rental.key === key) rental.next = 'cancel';
  }
}
