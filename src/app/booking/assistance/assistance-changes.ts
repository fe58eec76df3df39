import type { Booking, Journey } from '../../core/model/booking/booking';
import { ASSISTANCE_SSR_CODES, MOBILITY_LEVEL_CODES, WHEELCHAIR_DEVICE_CODES } from '../../core/model/booking/ssr-codes';
import { getSsrs } from '../../core/requests/booked-ssrs';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import { ASSISTANCE_TITLES_BY_SSR_CODE } from './assistance-codes';

/** A request for assistance on one journey. Its key is the booked service's, or the offer's if it isn't booked yet. */
export interface AssistanceSsr {
  ssrCode: string;
  ssrKey: string;
  journeyKey: string;
  note?: string | null;
}

/** One value for each guest, by passenger key. */
export type ByPassenger<T> = Readonly<Partial<Record<string, T>>>;
/** The assistance a guest can request: for each code, one offer for each journey that has it. */
export type OfferedAssistance = Readonly<Partial<Record<string, readonly AssistanceSsr[]>>>;

/** The codes of these requests. Each has one request for every flight. */
export const codesIn = (ssrs: readonly AssistanceSsr[]): string[] => [...new Set(ssrs.map(({ ssrCode }) => ssrCode))];

/** Whether both are for the same service on the same flight. */
export const isSameRequest = (one: AssistanceSsr, other: AssistanceSsr) =>
  one.ssrCode === other.ssrCode && one.journeyKey === other.journeyKey;

/**
 * Leaves out wheelchairs that are booked in one kind for one flight and in another kind for the other. Nobody knows which of them the guest
 * would want on both.
 */
export function withoutSplitWheelchairs(ssrs: readonly AssistanceSsr[]): AssistanceSsr[] {
  const split = [MOBILITY_LEVEL_CODES, WHEELCHAIR_DEVICE_CODES]
    .map((rivals) => codesIn(ssrs).filter((code) => (rivals as readonly string[]).includes(code)))
    .filter(({ length }) => length > 1);
  return ssrs.filter(({ ssrCode }) => !split.flat().includes(ssrCode));
}

const forEachGuest = <T>({ passengers }: Booking, of: (passengerKey: string) => T): ByPassenger<T> =>
  Object.fromEntries(passengers.map(({ value: { passengerKey } }) => [passengerKey, of(passengerKey)]));

/** The assistance on the booking, for the given journeys or for all of them. */
export const getBookedAssistance = (booking: Booking, journeyKeys?: readonly string[]): ByPassenger<AssistanceSsr[]> =>
  forEachGuest(booking, (passengerKey) => getSsrs(booking, { journeyKeys, passengerKeys: [passengerKey], ssrCodes: ASSISTANCE_SSR_CODES }));

/** The kinds of assistance that these codes stand for, without duplicates. */
export const titlesOf = (ssrCodes: readonly string[]): string[] => [
  ...new Set(ssrCodes.map((ssrCode) => ASSISTANCE_TITLES_BY_SSR_CODE[ssrCode] ?? '')),
];

export const routeOf = ({ designator }: Journey) => `${designator.origin} to ${designator.destination}`;

/** What a guest has to ask Guest Support for, because some flights don't offer it online. `lost` are the codes that no flight offers. */
export function getUnavailable(ssrs: readonly AssistanceSsr[], lost: readonly string[], journeys: readonly Journey[]) {
  const lacking = ({ journeyKey }: Journey) =>
    codesIn(ssrs).filter((code) => !ssrs.some((ssr) => ssr.ssrCode === code && ssr.journeyKey === journeyKey));
  return [
    { flights: 'your new flights', titles: titlesOf(lost) },
    ...journeys.map((journey) => ({ flights: routeOf(journey), titles: titlesOf(lacking(journey)) })),
  ].filter(({ titles }) => titles.length);
}

/** The kinds of assistance each guest has on the booking. */
export const getAssistanceTitles = (booking: Booking): ByPassenger<string[]> =>
  Object.fromEntries(Object.entries(getBookedAssistance(booking)).map(([passengerKey, ssrs]) => [passengerKey, titlesOf(codesIn(ssrs!))]));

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
  /** Booked requests, with their new notes. */
  ssrsToUpdate: AssistanceSsr[];
}

/**
 * The writes that give the guests the assistance they want. A request is removed only when the guest no longer wants that kind at all: if a
 * guest unticks a wheelchair and ticks it again, it also stays on a flight that no longer offers it.
 */
export function getAssistanceChanges(
  booked: ByPassenger<AssistanceSsr[]>,
  wanted: ByPassenger<readonly AssistanceSsr[]>,
): AssistanceChanges {
  const changes: AssistanceChanges = { ssrsToAdd: [], ssrsToRemove: [], ssrsToUpdate: [] };
  for (const [passengerKey, ssrs = []] of Object.entries(booked)) {
    const wishes = wanted[passengerKey] ?? [];
    changes.ssrsToAdd.push(...wishes.filter((wish) => !ssrs.some((ssr) => isSameRequest(ssr, wish))));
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
