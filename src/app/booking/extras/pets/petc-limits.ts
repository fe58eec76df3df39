import type { PetcAssignment } from './petc-changes';
import type { PetcAvailableCount, SeatFlags } from './petc-places';

export enum DisabledReason {
  None = 'None',
  PetcUnavailable = 'PetcUnavailable',
  SeatRestriction = 'SeatRestriction',
}

/** The data the limits are derived from. */
export interface PetcOffer {
  passengerKeys: readonly string[];
  journeyKeys: readonly string[];
  originalPetc: readonly PetcAssignment[];
  availableCount: Readonly<Partial<Record<string, PetcAvailableCount>>>;
  velmarOrExitRowFlags: SeatFlags;
}

/** Which guests can bring a pet, and on which flights. */
export interface PetcLimits {
  passengerKeys: readonly string[];
  journeyKeys: readonly string[];
  originalPetc: readonly PetcAssignment[];
  /** By journey key. */
  places: Readonly<Partial<Record<string, number>>>;
  disabledFlags: Readonly<Partial<Record<string, Readonly<Partial<Record<string, { disabled: boolean; reason: DisabledReason }>>>>>>;
  passengerRestrictedFlags: Readonly<Partial<Record<string, { restricted: boolean; reason: DisabledReason }>>>;
  max: number;
}

/** One row of the form: a guest's pet and its flights. */
export interface PetRow {
  paxKey: string;
  journeyKeys: readonly string[];
}

export function getPetcLimits(offer: PetcOffer): PetcLimits {
  const { passengerKeys, journeyKeys, originalPetc, availableCount, velmarOrExitRowFlags } = offer;
  const judge = (paxKey: string, journeyKey: string) => {
    const isSeated = !!velmarOrExitRowFlags[paxKey]?.[journeyKey];
    const isSoldOut = !availableCount[journeyKey]?.withoutCommitted;
    const isKept = !!availableCount[journeyKey]?.holders.includes(paxKey);
    const reason = isSeated ? DisabledReason.SeatRestriction : isSoldOut ? DisabledReason.PetcUnavailable : DisabledReason.None;
    return { disabled: (isSeated || isSoldOut) && !isKept, reason };
  };
  const flags = passengerKeys.map((paxKey) => ({ paxKey, flights: journeyKeys.map((journeyKey) => judge(paxKey, journeyKey)) }));
  const guests = flags.map(({ paxKey, flights }) => {
    const shared = [DisabledReason.SeatRestriction, DisabledReason.PetcUnavailable].find((reason) =>
      flights.every((flight) => flight.reason === reason),
    );
    return { paxKey, restricted: flights.every(({ disabled }) => disabled), reason: shared ?? DisabledReason.None };
  });
  const places = Object.fromEntries(Object.entries(availableCount).map(([key, count]) => [key, count?.withCommitted ?? 0]));
  return {
    passengerKeys,
    journeyKeys,
    originalPetc,
    places,
    disabledFlags: Object.fromEntries(
      flags.map(({ paxKey, flights }) => [paxKey, Object.fromEntries(flights.map((flight, i) => [journeyKeys[i]!, flight]))]),
    ),
    passengerRestrictedFlags: Object.fromEntries(guests.map(({ paxKey, restricted, reason }) => [paxKey, { restricted, reason }])),
    max: Math.min(guests.filter(({ restricted }) => !restricted).length, Math.max(0, ...Object.values(places))),
  };
}

const isAllowed = ({ disabledFlags }: PetcLimits, paxKey: string, journeyKey: string) =>
  disabledFlags[paxKey]?.[journeyKey]?.disabled === false;

const isFull = ({ places }: PetcLimits, others: readonly PetRow[], journeyKey: string) =>
  others.filter((row) => row.journeyKeys.includes(journeyKey)).length >= (places[journeyKey] ?? 0);

/** Why this flight can't be chosen for a row's pet. The flight with the most places sets the number of pets, so others may be full. */
export function whyNotOnFlight(limits: PetcLimits, rows: readonly PetRow[], at: number, journeyKey: string): DisabledReason {
  const row = rows[at]!;
  const { disabled, reason } = limits.disabledFlags[row.paxKey]?.[journeyKey] ?? { disabled: true, reason: DisabledReason.PetcUnavailable };
  if (disabled) return reason;
  const others = rows.filter((_, i) => i !== at);
  const isLeftOut = !row.journeyKeys.includes(journeyKey) && isFull(limits, others, journeyKey);
  return isLeftOut ? DisabledReason.PetcUnavailable : DisabledReason.None;
}

/** The guests who have no pet in another row. */
export const guestsOffered = ({ passengerKeys }: PetcLimits, rows: readonly PetRow[], at: number) =>
  passengerKeys.filter((paxKey) => !rows.some((row, i) => i !== at && row.paxKey === paxKey));

/** Removes rows from the end, or adds rows for the next guests who may have a pet. A single flight is selected automatically. */
export function resizeRows(limits: PetcLimits, rows: readonly PetRow[], count: number): PetRow[] {
  const { passengerKeys, journeyKeys, passengerRestrictedFlags } = limits;
  const kept = rows.slice(0, Math.min(count, limits.max));
  const next = passengerKeys.filter(
    (paxKey) => !passengerRestrictedFlags[paxKey]?.restricted && !kept.some((row) => row.paxKey === paxKey),
  );
  const missing = Math.min(count, limits.max) - kept.length;
  return [
    ...kept,
    ...next.slice(0, missing).map((paxKey): PetRow => ({ paxKey, journeyKeys: journeyKeys.length === 1 ? journeyKeys : [] })),
  ];
}

/** Drops the flights on which there is no place for a row's pet. Paid pets come first. */
export function fitRows(limits: PetcLimits, rows: readonly PetRow[]): PetRow[] {
  const isPaid = (row: PetRow) => limits.originalPetc.some(({ paxKey }) => paxKey === row.paxKey);
  const fitted: PetRow[] = [];
  for (const { paxKey, journeyKeys } of [...rows.filter(isPaid), ...rows.filter((row) => !isPaid(row))]) {
    const hasPlace = (journeyKey: string) => isAllowed(limits, paxKey, journeyKey) && !isFull(limits, fitted, journeyKey);
    fitted.push({ paxKey, journeyKeys: journeyKeys.filter(hasPlace) });
  }
  return fitted;
}

/** Rows for the existing pets, as long as there are places for them. */
export function rowsOfPets(limits: PetcLimits, pets: readonly PetcAssignment[]): PetRow[] {
  const rows = pets.map(({ paxKey, journeyPetcFlags }) => ({
    paxKey,
    journeyKeys: limits.journeyKeys.filter((key) => journeyPetcFlags[key]),
  }));
  return fitRows(limits, rows)
    .filter(({ journeyKeys }) => journeyKeys.length)
    .slice(0, limits.max);
}

/** Moves a pet to another guest, and drops the flights on which that guest may not have it. */
export const giveTo = (limits: PetcLimits, row: PetRow, paxKey: string): PetRow => ({
  paxKey,
  journeyKeys: row.journeyKeys.filter((journeyKey) => isAllowed(limits, paxKey, journeyKey)),
});
