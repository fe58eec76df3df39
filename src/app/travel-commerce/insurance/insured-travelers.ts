/*
 * Turns a booking's passengers into the list of travellers sent with a quote or purchase, and
 * marks at most one as the primary insured. The shares of the insured amount come from
 * `getPerPaxCCAmounts`, keyed by passenger, so the list keeps the booking's order although the
 * shares are dealt out by price.
 */
import type { User } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { dateOf } from '../../core/model/time/calendar-day';
import { getPerPaxCCAmounts } from './insured-amounts';
import type { InsuranceAddress } from './us-state-address';

export interface InsuredTraveler {
  primaryInsured: boolean;
  firstName?: string | null;
  lastName?: string | null;
  birthDate?: string | null;
  travelerInsuredAmount: number;
  email?: string | null;
  address?: InsuranceAddress | null;
}

const ADULTS: readonly unknown[] = [PAXTypes.ADT, PAXTypes.ADC];

/**
 * Names must be equal to the letter. Birthdays go through `dateOf`, so `1985-07-09T00:00:00`
 * equals `1985-07-09`.
 */
const userMatchesTraveler = (user: User | null, { name, info }: Passenger) =>
  !!user &&
  user.profile.firstName === name?.first &&
  user.profile.lastName === name?.last &&
  dateOf(user.profile.birthdate) === dateOf(info?.dateOfBirth);

/** Everybody on the trip. The policy is in the name of the signed-in traveller, or of the first adult if the traveller isn't among them. */
export function getInsuredIndividuals(
  booking: Booking,
  {
    address,
    email,
    user,
    insuredAmount,
  }: { address: InsuranceAddress | null; email: string | null; user: User | null; insuredAmount: number },
): InsuredTraveler[] {
  const guests = booking.passengers.map(({ value }) => value);
  const amounts = getPerPaxCCAmounts(booking, insuredAmount);
  // Without a matching guest or an adult this is undefined, and then nobody is primary and the
  // email and address are left out.
  const primary =
    guests.find((guest) => userMatchesTraveler(user, guest)) ?? guests.find((guest) => ADULTS.includes(guest.passengerTypeCode));
  return guests.map((guest) => ({
    primaryInsured: guest === primary,
    firstName: guest.name?.first,
    lastName: guest.name?.last,
    birthDate: guest.info?.dateOfBirth,
    travelerInsuredAmount: amounts[guest.passengerKey] ?? 0,
    ...(guest === primary && { email, address }),
  }));
}
