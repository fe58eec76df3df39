import type { Profile, User } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import type { TravelCommerceItem, TravelCommerceParticipant } from '../../core/model/booking/purchase';
import { MIN_DRIVER_AGE } from '../../core/model/car-rental';
import { phoneDigits } from '../../core/model/forms/typed-phone';
import type { Maybe } from '../../core/model/maybe';
import type { DateLike } from '../../core/model/time/calendar-day';
import { ageOn, dayOf, readDate } from '../../core/model/time/calendar-day';
import type { CarParticipant } from '../api/car-availability';

type Driver = TravelCommerceParticipant;

const guestsOf = (booking: Maybe<Booking>) => (booking?.passengers ?? []).map(({ value }) => value);

const emailOf = (profile: Maybe<Profile>) => profile?.emails?.[0]?.address;

/** The order stores the calling code and the number together. */
function phoneOf(profile: Maybe<Profile>) {
  const { countryCode, number } = profile?.phoneNumbers?.[0] ?? {};
  return phoneDigits({ countryCallingCode: countryCode ?? '', nationalNumber: number ?? '' });
}

/** The booking's own contact, whom the airline writes to. */
const contactOf = (booking: Maybe<Booking>) =>
  (booking?.contacts ?? []).map(({ value }) => value).find((each) => each.contactTypeCode === 'P');

/** The age today, in whole years. */
export const getAgeFromBirthday = (birthDate: DateLike) => ageOn(dayOf(new Date()), dayOf(birthDate));

const isOldEnough = (birthDate: DateLike) => getAgeFromBirthday(birthDate) >= MIN_DRIVER_AGE;

const mayDrive = ({ info }: Passenger) => isOldEnough(info?.dateOfBirth);

/** The first adult. */
export const findDefaultPrimaryPassenger = (booking: Maybe<Booking>) =>
  guestsOf(booking).find(({ passengerTypeCode }) => passengerTypeCode === PAXTypes.ADC || passengerTypeCode === PAXTypes.ADT);

export const participantValuesFromBookingPassenger = (
  { name, info, passengerTypeCode }: Passenger,
  user?: User | null,
  participantSequence = 0,
): CarParticipant => ({
  firstName: name?.first,
  lastName: name?.last,
  emailAddress: emailOf(user?.profile) ?? null,
  birthDate: info?.dateOfBirth,
  participantTypeCode: passengerTypeCode,
  participantSequence,
});

export const driverHasRequiredFields = ({ firstName, lastName, birthDate, emailAddress }: Driver) =>
  !!firstName && !!lastName && !!birthDate && !!emailAddress;

/** The driver of a car in the order; undefined while its first participant is incomplete or too young. */
export function driverOf({ orderItemParticipantList }: TravelCommerceItem): Driver | undefined {
  const [driver] = orderItemParticipantList ?? [];
  return driver && driverHasRequiredFields(driver) && isOldEnough(driver.birthDate) ? driver : undefined;
}

/** Makes a guest the driver, with the signed-in traveller's email address and phone number, or else with the contact's email address. */
const driverFromGuest = ({ name, info, passengerTypeCode }: Passenger, user: Maybe<User>, booking: Maybe<Booking>): Driver => ({
  firstName: name?.first,
  lastName: name?.last,
  emailAddress: emailOf(user?.profile) ?? contactOf(booking)?.emailAddress,
  phoneHome: phoneOf(user?.profile),
  birthDate: info?.dateOfBirth,
  participantTypeCode: passengerTypeCode,
  isPrimary: true,
});

/** The default driver: the signed-in guest if old enough, or else the first guest who is. */
export function chooseDriver(booking: Maybe<Booking>, user: Maybe<User>): Driver | null {
  const drivers = guestsOf(booking).filter(mayDrive);
  const own = drivers.find(({ customerNumber }) => !!customerNumber && customerNumber === user?.customerNumber);
  const driver = own ?? drivers[0];
  if (!driver) return null;
  const { profile } = user ?? {};
  return {
    ...driverFromGuest(driver, user, booking),
    ...(own && profile && { firstName: profile.firstName, lastName: profile.lastName, birthDate: profile.birthdate }),
  };
}

export const isSameDriver = (one: Driver, other: Driver | null) =>
  one.firstName === other?.firstName && one.lastName === other?.lastName && dayOf(one.birthDate) === dayOf(other?.birthDate);

/** Everybody who can have become the driver without being typed: the default driver first, then each guest. */
export type GuestsAsDrivers = readonly (Driver | null)[];

export const driversOf = (booking: Booking, user: Maybe<User>): GuestsAsDrivers => [
  chooseDriver(booking, user),
  ...guestsOf(booking).map((guest) => driverFromGuest(guest, user, booking)),
];

/** Whether the guests are still the same as far as a car's driver depends on them. */
export const haveSameDrivers = (before: GuestsAsDrivers, booking: Booking, user: Maybe<User>) =>
  JSON.stringify(before) === JSON.stringify(driversOf(booking, user));

/**
 * The driver after guests have been corrected or replaced, perhaps several times: the same guest if still on the trip, or else the guest who
 * is now in the former driver's place, or the default driver if that guest is too young. A driver who never was a guest stays.
 */
export function followGuests(driver: Driver, former: readonly GuestsAsDrivers[], booking: Booking, user: Maybe<User>): Driver | null {
  const isDriver = (each: Driver | null) => !!each && isSameDriver(each, driver);
  const place = former.map((guests) => guests.findIndex(isDriver)).findLast((index) => index >= 0);
  if (place === undefined) return driver;
  const guests = driversOf(booking, user);
  // Two guests may have exchanged their places.
  const is = guests.find(isDriver) ?? guests[place];
  if (!is || !isOldEnough(is.birthDate)) return chooseDriver(booking, user);
  const was = former.flat().filter(isDriver);
  // What was typed for the driver stays.
  const follow = (field: 'emailAddress' | 'phoneHome') => (was.some((each) => each?.[field] === driver[field]) ? is[field] : driver[field]);
  return { ...is, emailAddress: follow('emailAddress'), phoneHome: follow('phoneHome') };
}

/** A placeholder until the traveller names a driver, because an order needs one. */
export function getTemporaryPrimaryParticipant(booking: Maybe<Booking>, user: Maybe<User>): Driver[] {
  const guest = findDefaultPrimaryPassenger(booking) ?? guestsOf(booking)[0];
  return guest ? [driverFromGuest(guest, user, booking)] : [];
}

/** A guest booked without a birthday may have one in the year 1, which no company accepts. */
export function isPrimaryParticipantBirhdateValid(booking: Maybe<Booking>) {
  const birthDate = findDefaultPrimaryPassenger(booking)?.info?.dateOfBirth;
  return !birthDate || readDate(birthDate).getFullYear() > 1900;
}

/** The customer who orders the car; null while the name or email address is unknown. */
export function customerOf(booking: Maybe<Booking>, user: Maybe<User>, driver: Maybe<Driver>): Driver | null {
  const contact = contactOf(booking);
  const customer = {
    firstName: user?.profile.firstName || contact?.name?.first || driver?.firstName,
    lastName: user?.profile.lastName || contact?.name?.last || driver?.lastName,
    emailAddress: emailOf(user?.profile) || contact?.emailAddress || driver?.emailAddress,
  };
  return Object.values(customer).every(Boolean) ? customer : null;
}
