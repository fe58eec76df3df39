import type { Booking } from '../../core/model/booking/booking';
import { nameOf } from '../../core/model/booking/guest-name';
import type { Maybe } from '../../core/model/maybe';
import type { StoreService } from '../../core/state/store-service';

/** A member has a customer number and a membership number, and the airline uses either. */
type Numbers = readonly Maybe<string>[];

export const OWN_ACCOUNT = 'your Tavry Rewards® account';

export const endOf = (number: Maybe<string>) => (number ? `x${number.slice(-4)}` : '');

/** The numbers of whoever is signed in. */
export const ownNumbers = ({ customerNumberSubject, userSubject }: StoreService): Numbers => [
  customerNumberSubject.value,
  userSubject.value?.customerProgramNumber,
];

/**
 * Says whose account gets a credit or points; empty if the airline names none. Trips open without a login, so an account that is neither
 * the traveller's own nor a guest's shows only the end of its number.
 */
export function creditedAccount(numbers: Numbers, { passengers }: Booking, own: Numbers): string {
  const areSame = (some: Numbers, others: Numbers) => some.some((number) => !!number && others.includes(number));
  const members = passengers.map(({ value }) => ({ name: nameOf(value), numbers: [value.customerNumber, value.program?.number] }));
  const guest = members.find((member) => areSame(member.numbers, numbers));
  if (areSame(own, [...numbers, ...(guest?.numbers ?? [])])) return OWN_ACCOUNT;
  if (guest?.name) return `${guest.name}'s Tavry Rewards® account`;
  const number = endOf(numbers.find(Boolean));
  return number ? `Tavry Rewards® account ${number}` : '';
}
