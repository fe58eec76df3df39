import type { Passenger } from '../../../core/model/booking/booking';
import type { PerExtra } from '../../../core/model/booking/ssr-codes';
import { ASSISTANCE_SSR_CODES, assistanceOf, SsrCode } from '../../../core/model/booking/ssr-codes';

export type SsrGroup = 'extras' | 'specialAssistance';

/** A row of a guest's card for one kind of extra. */
export interface ManageTripSsrSection {
  id: SsrGroup | 'seats' | 'bags' | 'lapInfant' | 'international';
  label: string;
  details?: string;
  actionLabel: 'Add' | 'Edit';
}

export const SSR_SECTION_LABELS = {
  extras: 'Extras',
  specialAssistance: 'Special Assistance',
  lapInfant: 'Lap Infant',
  international: 'International Travel Info',
} as const;

const EXTRAS: PerExtra<string> = {
  [SsrCode.PetInCabin]: 'Pet in Cabin',
  [SsrCode.TavroBy]: 'Tavro By: Board First',
  // Belongs to the whole trip, not to a guest.
  [SsrCode.RefundableToOriginalFormOfPayment]: undefined,
  [SsrCode.Wifi]: undefined,
};

const CHILD_GEAR: Readonly<Partial<Record<string, string>>> = { [SsrCode.CarSeat]: 'Car Seat', [SsrCode.Stroller]: 'Stroller' };

/** The special services that belong to each row. */
export const SSR_SECTION_CODES: Readonly<Record<SsrGroup | 'seats', readonly string[]>> = {
  seats: [SsrCode.PremiumEconomySeat, SsrCode.FirstClassSeat],
  extras: Object.keys(EXTRAS).filter((code) => EXTRAS[code]),
  specialAssistance: ASSISTANCE_SSR_CODES,
};

/** A special service's name for travellers; undefined if it has none. */
export const getSsrDisplayName = (code: string) => assistanceOf(code)?.name ?? EXTRAS[code] ?? CHILD_GEAR[code];

const actionFor = (hasAny: boolean) => (hasAny ? 'Edit' : 'Add');

export const buildSeatsSection = ({ length }: readonly unknown[]): ManageTripSsrSection => ({
  id: 'seats',
  label: length > 1 ? 'Seats' : 'Seat',
  actionLabel: actionFor(length > 0),
});

export const buildBagsSection = ({ length }: readonly unknown[]): ManageTripSsrSection => ({
  id: 'bags',
  label: length > 1 ? 'Bags' : 'Bag',
  actionLabel: actionFor(length > 0),
});

export const filterSsrsByGroup = <T extends { ssrCode: string }>(group: keyof typeof SSR_SECTION_CODES, ssrs: readonly T[]) =>
  ssrs.filter(({ ssrCode }) => SSR_SECTION_CODES[group].includes(ssrCode));

/** Lists each need once, even if it is booked on every flight. */
export function buildSsrGroupSection(group: SsrGroup, ssrs: readonly { ssrCode: string }[]): ManageTripSsrSection {
  const own = filterSsrsByGroup(group, ssrs);
  const names = new Set(own.map(({ ssrCode }) => getSsrDisplayName(ssrCode)));
  return { id: group, label: SSR_SECTION_LABELS[group], details: [...names].join(', '), actionLabel: actionFor(own.length > 0) };
}

export const buildLapInfantSection = ({ infant }: Pick<Passenger, 'infant'>): ManageTripSsrSection => ({
  id: 'lapInfant',
  label: SSR_SECTION_LABELS.lapInfant,
  details: infant ? `${infant.name?.first ?? ''} ${infant.name?.last ?? ''}` : undefined,
  actionLabel: actionFor(!!infant),
});

/** The travel information for an international trip, which is done once it is complete for all guests. */
export const buildInternationalSection = (isMissing: boolean, isBegun: boolean): ManageTripSsrSection => ({
  id: 'international',
  label: SSR_SECTION_LABELS.international,
  details: isMissing ? undefined : 'Done',
  actionLabel: actionFor(isBegun),
});
