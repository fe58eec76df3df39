import type { Booking } from '../../core/model/booking/booking';
import { ASSISTANCE_SSR_CODES } from '../../core/model/booking/ssr-codes';
import { getSsrs } from '../../core/requests/booked-ssrs';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import { ASSISTANCE_TITLES_BY_SSR_CODE } from './assistance-codes';

/** A request for assistance on one journey: booked, or wanted under the key of its offer. */
export interface AssistanceSsr {
  ssrCode: string;
  ssrKey: string;
  journeyKey: string;
  note?: string | null;
}

/** What of something every guest has, by the guest's key. */
export type ByPassenger<T> = Readonly<Partial<Record<string, T>>>;
/** What a guest can ask for: an offer for each journey on which the code is to be had. */
export type OfferedAssistance = Readonly<Partial<Record<string, readonly AssistanceSsr[]>>>;

const forEachGuest = <T>({ passengers }: Booking, of: (passengerKey: string) => T): ByPassenger<T> =>
  Object.fromEntries(passengers.map(({ value: { passengerKey } }) => [passengerKey, of(passengerKey)]));

/** The assistance on the booking; of some journeys, or of all. */
export const getBookedAssistance = (booking: Booking, journeyKeys?: readonly string[]): ByPassenger<AssistanceSsr[]> =>
  forEachGuest(booking, (passengerKey) => getSsrs(booking, { journeyKeys, passengerKeys: [passengerKey], ssrCodes: ASSISTANCE_SSR_CODES }));

/** The kinds of assistance that each guest has on the booking, each named once. */
export const getAssistanceTitles = (booking: Booking): ByPassenger<string[]> =>
  Object.fromEntries(
    Object.entries(getBookedAssistance(booking)).map(([passengerKey, ssrs]) => [
      passengerKey,
      [...new Set(ssrs!.map(({ ssrCode }) => ASSISTANCE_TITLES_BY_SSR_CODE[ssrCode] ?? ''))],
    ]),
  );

export const getSsrsPerPassenger = (
  booking: Booking,
  { journeySsrs }: Pick<SsrAvailability, 'journeySsrs'>,
  journeyKeys: readonly string[],
): ByPassenger<OfferedAssistance> =>
  forEachGuest(booking, (passengerKey) => {
    const offered: Partial<Record<string, AssistanceSsr[]>> = {};
    for (const { journeyKey, ssrs } of journeySsrs.filter((journey) => journeyKeys.includes(journey.journeyKey)))
      for (const { ssrCode, passengersAvailability } of ssrs) {
        const own = passengersAvailability.find(({ key }) => key.toLowerCase() === passengerKey.toLowerCase());
        const isAssistance = (ASSISTANCE_SSR_CODES as readonly string[]).includes(ssrCode);
        if (own && isAssistance) (offered[ssrCode] ??= []).push({ ssrCode, ssrKey: own.value.ssrKey, journeyKey });
      }
    return offered;
  });

export interface AssistanceChanges {
  ssrsToAdd: AssistanceSsr[];
  ssrsToRemove: AssistanceSsr[];
  /** Booked, with the note that they are to have. */
  ssrsToUpdate: AssistanceSsr[];
}

/**
 * What must be written so that the guests have what they want. A request goes only when nobody wants its kind any more: whoever
 * unticks a wheelchair and ticks it again keeps it also on a flight on which it is no longer on offer.
 */
export function getAssistanceChanges(
  booked: ByPassenger<AssistanceSsr[]>,
  wanted: ByPassenger<readonly AssistanceSsr[]>,
): AssistanceChanges {
  const changes: AssistanceChanges = { ssrsToAdd: [], ssrsToRemove: [], ssrsToUpdate: [] };
  for (const [passengerKey, ssrs = []] of Object.entries(booked)) {
    const wishes = wanted[passengerKey] ?? [];
    const isBooked = (wish: AssistanceSsr) => ssrs.some((ssr) => ssr.ssrCode === wish.ssrCode && ssr.journeyKey === wish.journeyKey);
    changes.ssrsToAdd.push(...wishes.filter((wish) => !isBooked(wish)));
    for (const ssr of ssrs) {
      const same = wishes.filter(({ ssrCode }) => ssrCode === ssr.ssrCode);
      const wish =
        same.find(({ ssrKey }) => ssrKey === ssr.ssrKey) ?? same.find(({ journeyKey }) => journeyKey === ssr.journeyKey) ?? same[0];
      if (!wish) changes.ssrsToRemove.push(ssr);
      else if ((wish.note ?? '') !== (ssr.note ?? '')) changes.ssrsToUpdate.push({ ...ssr, note: wish.note });
    }
  }
  return changes;
}
