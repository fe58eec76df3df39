import type { Booking, PassengerSegment } from '../../../core/model/booking/booking';
import { continuedJourney } from '../../../core/model/booking/continued-journey';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import type { SsrAvailability } from '../../../core/requests/ssr-availability';
import { getAvailableSsrs } from '../../../core/requests/ssr-availability';
import { getBookedExtra } from '../guest-extras';
import type { PetcAssignment } from './petc-changes';
import { assignPets } from './petc-changes';

/** The places for pets on a flight that are still on sale, without and with those that this booking's pets already have. */
export interface PetcAvailableCount {
  withoutCommitted: number;
  withCommitted: number;
  /** The keys of the guests whose pets already have a place. */
  holders: readonly string[];
}

/** By passenger key and journey key. */
export type SeatFlags = Readonly<Partial<Record<string, Readonly<Partial<Record<string, boolean>>>>>>;

const NO_PETS_BESIDE = ['FRST', 'BUSINESS', 'EXITROW'];

const hasPet = ({ ssrs }: PassengerSegment) => !!ssrs?.some(({ ssrCode }) => ssrCode === (SsrCode.PetInCabin as string));
const sitsWithoutPets = ({ seats }: PassengerSegment) =>
  !!seats?.some(({ seatInformation }) =>
    seatInformation?.propertyList?.some(({ key, value }) => NO_PETS_BESIDE.includes(key) && value === 'TRUE'),
  );

const guestsOn = (booking: Booking | null, journeyKey: string, segmentCount?: number) =>
  (booking?.journeys.find((journey) => journey.journeyKey === journeyKey)?.segments ?? [])
    .slice(0, segmentCount)
    .flatMap(({ passengerSegment }) => passengerSegment.map(({ value }) => value));

export const getBookingPetc = (booking: Booking | null, journeyKeys: readonly string[]): PetcAssignment[] =>
  assignPets(
    journeyKeys.flatMap((journeyKey) =>
      guestsOn(booking, journeyKey)
        .filter(hasPet)
        .map(({ passengerKey }) => ({ paxKey: passengerKey, journeyKey })),
    ),
  );

/**
 * The paid pets on these journeys, including those that have moved there from another flight. If such a pet was given up and added again, that
 * is a new purchase, and the paid one counts on its old flight.
 */
export const getPaidPetc = (booking: Booking, committed: Booking | null, journeyKeys: readonly string[]): PetcAssignment[] =>
  assignPets(
    booking.journeys
      .filter(({ journeyKey }) => journeyKeys.includes(journeyKey))
      .flatMap((journey) => {
        const paidKey = continuedJourney(journey, booking, committed)?.journeyKey ?? '';
        return guestsOn(committed, paidKey)
          .filter(hasPet)
          .map(({ passengerKey: paxKey }) => {
            const [now, paid] = [
              { paxKey, journeyKey: journey.journeyKey },
              { paxKey, journeyKey: paidKey },
            ];
            const [held, bought] = [getBookedExtra(booking, SsrCode.PetInCabin, now), getBookedExtra(committed, SsrCode.PetInCabin, paid)];
            return held.ssrKeys.length && held.paidAt === bought.paidAt ? now : paid;
          });
      }),
  );

/** `moved` are journeys to which guests were moved with all their extras, so their pets already have places there. */
export function getPetInCabinMaxAvailablePax(
  journeyKeys: readonly string[],
  booking: Booking,
  committed: Booking | null,
  offers: SsrAvailability,
  moved: readonly string[] = [],
): Record<string, PetcAvailableCount> {
  const holdersOn = (journeyKey: string) =>
    [committed, moved.includes(journeyKey) ? booking : null]
      .flatMap((each) => guestsOn(each, journeyKey, 1))
      .filter(hasPet)
      .map(({ passengerKey }) => passengerKey);
  return Object.fromEntries(
    journeyKeys.map((journeyKey) => {
      const [offer] = getAvailableSsrs(offers, { journeyKeys: [journeyKey], ssrCodes: [SsrCode.PetInCabin] });
      const left = offer?.available ?? 0;
      const holders = [...new Set(holdersOn(journeyKey))];
      return [journeyKey, { withoutCommitted: left, withCommitted: left + holders.length, holders }];
    }),
  );
}

/** Which guests sit where a pet isn't allowed under the seat in front, even if only on one flight of the journey. */
export const getVelmarOrExitRowFlags = ({ passengers, journeys }: Booking, journeyKeys: readonly string[]): SeatFlags =>
  Object.fromEntries(
    passengers.map(({ value: { passengerKey } }) => [
      passengerKey,
      Object.fromEntries(
        journeys
          .filter(({ journeyKey }) => journeyKeys.includes(journeyKey))
          .map(({ journeyKey, segments }) => [
            journeyKey,
            segments
              .flatMap(({ passengerSegment }) => passengerSegment)
              .some(({ value }) => value.passengerKey === passengerKey && sitsWithoutPets(value)),
          ]),
      ),
    ]),
  );

/** Whether no guest has a seat where a pet is allowed. */
export const isPetcRestricted = (flags: SeatFlags, journeyKeys: readonly string[]) =>
  Object.values(flags).every((byJourney) => journeyKeys.every((journeyKey) => byJourney?.[journeyKey]));

/** For one pet on one journey. */
export const getPetcPrice = (offers: SsrAvailability) =>
  getAvailableSsrs(offers, { ssrCodes: [SsrCode.PetInCabin] }).at(-1)?.passengersAvailability[0]?.value.price ?? 0;
