import type { SpoilageFactors } from '../../../core/booking/spoilage/spoilage-data-service';
import type { Booking } from '../../../core/model/booking/booking';
import { continuedJourney } from '../../../core/model/booking/continued-journey';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { addAmounts, roundAmount } from '../../../core/model/money/amounts';
import type { SsrAvailability } from '../../../core/requests/ssr-availability';
import type { GuestOnJourney, PendingSsrs } from '../guest-extras';
import { findExtraOffer, getBookedExtra, hasExtra, toKeyCounts } from '../guest-extras';

/** The journeys on which a guest brings a pet. */
export interface PetcAssignment {
  paxKey: string;
  journeyPetcFlags: Readonly<Partial<Record<string, true>>>;
}

export interface PetcChange extends GuestOnJourney {
  /** Differs from the current booking. */
  initial: boolean;
  /** Differs from the committed booking. */
  original: boolean;
}

export interface PetcChanges {
  remove: PetcChange[];
  add: PetcChange[];
}

const PET = SsrCode.PetInCabin;

const flightsOf = (pets: readonly PetcAssignment[]): GuestOnJourney[] =>
  pets.flatMap(({ paxKey, journeyPetcFlags }) => Object.keys(journeyPetcFlags).map((journeyKey) => ({ paxKey, journeyKey })));

const isSame = (a: GuestOnJourney) => (b: GuestOnJourney) => a.paxKey === b.paxKey && a.journeyKey === b.journeyKey;

/** Compares the wanted pets with those of the current booking (`initial`) and of the committed one (`original`). */
export function comparePets(
  wanted: readonly PetcAssignment[],
  initial: readonly PetcAssignment[],
  original: readonly PetcAssignment[],
): PetcChanges {
  const [now, inHand, committed] = [wanted, initial, original].map(flightsOf) as [GuestOnJourney[], GuestOnJourney[], GuestOnJourney[]];
  const add = now
    .map((pet): PetcChange => ({ ...pet, initial: !inHand.some(isSame(pet)), original: !committed.some(isSame(pet)) }))
    .filter((pet) => pet.initial || pet.original);
  const remove = [...inHand, ...committed.filter((pet) => !inHand.some(isSame(pet)))]
    .filter((pet) => !now.some(isSame(pet)))
    .map((pet): PetcChange => ({ ...pet, initial: inHand.some(isSame(pet)), original: committed.some(isSame(pet)) }));
  return { remove, add };
}

/** The pets after the changes are applied to `initial`. */
export function petsAfter(initial: readonly PetcAssignment[], { remove, add }: PetcChanges): PetcAssignment[] {
  const kept = flightsOf(initial).filter((pet) => !remove.some(isSame(pet)));
  return assignPets([...kept, ...add.filter((pet) => !kept.some(isSame(pet)))]);
}

/** Groups pets by guest, in the order in which the guests first appear. */
export function assignPets(pets: readonly GuestOnJourney[]): PetcAssignment[] {
  const guests = [...new Set(pets.map(({ paxKey }) => paxKey))];
  return guests.map((paxKey) => ({
    paxKey,
    journeyPetcFlags: Object.fromEntries(pets.filter((pet) => pet.paxKey === paxKey).map(({ journeyKey }) => [journeyKey, true] as const)),
  }));
}

/**
 * The changes still to be sent. Uses the current booking rather than the one the changes were derived from, since a failed save may already
 * have made some of them.
 */
export function pendingPets(
  { remove, add }: PetcChanges,
  booking: Booking,
  committed: Booking | null,
  offers: SsrAvailability,
): PendingSsrs {
  const keysToAdd = (pet: PetcChange) => {
    if (hasExtra(booking, PET, pet)) return [];
    // A paid pet is restored under its previous keys.
    const { ssrKeys } = getBookedExtra(committed, PET, pet);
    return ssrKeys.length ? ssrKeys : [findExtraOffer(offers, PET, pet)?.ssrKey];
  };
  return {
    removeSsrs: remove.flatMap((pet) => getBookedExtra(booking, PET, pet).ssrKeys),
    addSsrs: toKeyCounts(add.flatMap(keysToAdd)),
  };
}

/** The price of the changes on top of what is already paid. `factors` are the refundable shares for removed pets. */
export function getPetcTotal(
  { remove, add }: PetcChanges,
  booking: Booking,
  committed: Booking | null,
  offers: SsrAvailability,
  factors: SpoilageFactors = {},
) {
  const priceOf = (pet: PetcChange) => {
    if (hasExtra(committed, PET, pet)) return 0;
    return hasExtra(booking, PET, pet) ? getBookedExtra(booking, PET, pet).price : (findExtraOffer(offers, PET, pet)?.price ?? 0);
  };
  const refundOf = ({ paxKey, journeyKey }: PetcChange) => {
    const journey = booking.journeys.find((each) => each.journeyKey === journeyKey);
    // The pet may have moved along from another flight, for which it was paid.
    const paidKey = (journey && continuedJourney(journey, booking, committed)?.journeyKey) ?? journeyKey;
    return roundAmount(getBookedExtra(committed, PET, { paxKey, journeyKey: paidKey }).price * (factors[paidKey] ?? 1));
  };
  // A pet that was bought anew for another flight isn't paid yet. The paid one is listed beside it, on its old flight.
  const paid = remove.filter(({ original }) => original);
  return addAmounts(...add.map(priceOf), ...paid.map((pet) => -refundOf(pet)));
}

/** Whether every added pet is on all flights of its journey. The airline may silently drop one. */
export const arePetsAboard = ({ add }: PetcChanges, booking: Booking) => add.every((pet) => hasExtra(booking, PET, pet));
