import type { Booking } from './booking';

/** Where to ask about a flight credit. An empty text if the trip names a member, who finds it in the account. */
export const flightCreditHelp = (booking: Booking | null | undefined): string =>
  [...(booking?.passengers ?? []), ...(booking?.contacts ?? [])].some(({ value }) => value.customerNumber)
    ? ''
    : 'Guest Support can tell you how to use a Flight Credit.';
