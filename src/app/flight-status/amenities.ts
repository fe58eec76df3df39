/*
 * Derives the amenities on board from the aircraft type and from whether an A220 lacks Velmar
 * seats. There are two forms: a short list with picture files and tooltips, which can be built for
 * a whole journey, and a detailed list with icon names and seat sizes. Both draw on the same
 * constants for their shared texts, but they treat an unknown aircraft differently.
 */
import { BUNDLE_FREE_WIFI } from '../core/model/booking/booking-codes';
import type { Flown } from '../core/model/flights/equipment';
import { EquipmentType, isNonVelmarA220 } from '../core/model/flights/equipment';
import { SeatType } from '../core/seats/seat-class';

/** An amenity on board, with its picture and texts. */
export interface Amenity {
  src: string;
  /** What a screen reader says instead of `tooltip`. */
  alt: string;
  tooltip: string;
}

/**
 * `AmenityPicture` has a case for each of these names. A new name needs one there too, or its
 * picture stays empty.
 */
export type AmenityIcon = 'velmar-seat' | 'extra-legroom-seat' | 'standard-seat' | 'power' | 'wifi' | 'food-and-drink';

/** An amenity in more detail. A seat's `subtext` is its size. */
export interface DetailedAmenity {
  icon: AmenityIcon;
  text: string;
  subtext?: string;
}

/**
 * `alt` repeats the text unless it is given, as for food and drink, where "&" is written out as
 * "and".
 */
const amenity = (picture: string, text: string, alt = text): Amenity => ({ src: `/assets/icons/${picture}.svg`, alt, tooltip: text });

const ENTERTAINMENT = amenity('in-flight-entertainment', 'In flight entertainment');
const PREMIUM_SEATS = amenity('first-class-seats', `${SeatType.FirstClass} seats`);
const WIFI = amenity('Wifi', 'High-speed WiFi');
const USB_C_POWER = amenity('laptop-charging-with-USB-C-ports', '60W USB-C laptop charging & USB ports');
const OUTLET_POWER = amenity('laptop-charging-with-USB-C-ports', '110v outlet + USB-A');
const FOOD_AND_DRINK = amenity('food-and-drink-for-purchase', 'Food & drink for purchase', 'Food and drink for purchase');

/**
 * Worked out once when the module loads: a single bundle with a truthy entry is enough.
 */
const isWifiOffered = Object.values(BUNDLE_FREE_WIFI).some(Boolean);

const isEmbraer = (equipmentType: string | null | undefined) =>
  equipmentType === (EquipmentType.E90 as string) || equipmentType === (EquipmentType.E95 as string);

/** The amenities of an aircraft. `isNonVelmar` means an A220 without Velmar seats. */
export function getAmenitiesList(equipmentType: string | null | undefined, isNonVelmar = false): Amenity[] {
  // Comes before the check of `isNonVelmar`, so that flag has no effect on an Embraer.
  if (isEmbraer(equipmentType)) return [ENTERTAINMENT, FOOD_AND_DRINK];
  if (isNonVelmar) return [OUTLET_POWER, FOOD_AND_DRINK];
  // Also the answer for a missing or unknown type, which is thus treated like an A220 with Velmar
  // seats.
  return [PREMIUM_SEATS, ...(isWifiOffered ? [WIFI] : []), USB_C_POWER, FOOD_AND_DRINK];
}

/**
 * The part of a journey that is needed here. A segment is represented by its first leg; one
 * without legs gets the list for an unknown aircraft.
 */
interface FlownJourney {
  segments: readonly { segmentKey: string; legs: readonly Flown[] }[];
}

/** The amenities by segment key. */
export const getJourneyAmenities = ({ segments }: FlownJourney): Partial<Record<string, Amenity[]>> =>
  Object.fromEntries(
    segments.map(({ segmentKey, legs: [leg] }) => [segmentKey, getAmenitiesList(leg?.legInfo?.equipmentType, isNonVelmarA220(leg))]),
  );

type Seats = readonly [text: string, size: string];

/**
 * `Partial` makes a lookup possibly undefined, so the compiler insists on a fallback for types
 * that aren't listed.
 */
const seats: Partial<Record<string, { extraLegroom: Seats; standard: Seats }>> = {
  [EquipmentType.E90]: {
    extraLegroom: ['48 Extra Legroom Seats', '(17.6” wide, 33-39” pitch)'],
    standard: ['60 Standard Seats', '(17.6” wide, 29” pitch)'],
  },
  [EquipmentType.E95]: {
    extraLegroom: ['22 Extra Legroom Seats', '(17.6” wide, 34-39” pitch)'],
    standard: ['96 Standard Seats', '(17.6” wide, 31” pitch)'],
  },
  [EquipmentType.A220]: {
    extraLegroom: ['45 Extra Legroom Seats', '(18” wide, 33” pitch)'],
    standard: ['80 Standard Seats', '(18” wide, 30” pitch)'],
  },
};

/** Like `getAmenitiesList`, but in more detail. */
export function getAmenitiesListV2(equipmentType: string | null | undefined, isNonVelmar = false): DetailedAmenity[] {
  // A missing or unknown type gets empty texts, so the two seat entries are still in the list, but
  // blank.
  const { extraLegroom, standard } = seats[equipmentType ?? ''] ?? { extraLegroom: ['', ''], standard: ['', ''] };
  // Shared by all three results below, so the seats appear in the same order for every aircraft.
  const economy: DetailedAmenity[] = [
    { icon: 'extra-legroom-seat', text: extraLegroom[0], subtext: extraLegroom[1] },
    { icon: 'standard-seat', text: standard[0], subtext: standard[1] },
  ];
  const food: DetailedAmenity = { icon: 'food-and-drink', text: FOOD_AND_DRINK.tooltip };
  // Embraers and unknown types end here, whatever `isNonVelmar` says. Unlike in
  // `getAmenitiesList`, an unknown type isn't given the A220's amenities.
  if (equipmentType !== (EquipmentType.A220 as string)) return [...economy, food];
  if (isNonVelmar) return [...economy, { icon: 'power', text: OUTLET_POWER.tooltip }, food];
  // The Velmar seats are written out here rather than in the table, since only this variant has
  // them.
  return [
    { icon: 'velmar-seat', text: `12 ${SeatType.FirstClass} Seats`, subtext: '(20.5” wide, 39” pitch)' },
    ...economy,
    { icon: 'power', text: USB_C_POWER.tooltip },
    { icon: 'wifi', text: WIFI.tooltip },
    food,
  ];
}
