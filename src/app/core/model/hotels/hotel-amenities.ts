/** Something that a hotel or a room offers, with one or more codes. */
export interface HotelAmenity {
  name?: string | null;
  categories?: readonly string[] | null;
}

/** The amenities that have an icon, in display order. */
export enum HotelAmenityCode {
  AirportTransfer = 'airport_transfer',
  FreeAirportTransfer = 'free_airport_transfer',
  Crib = 'crib',
  FreeBreakfast = 'free_breakfast',
  FreeWifi = 'free_wifi',
  Wifi = 'wifi',
  Gym = 'gym',
  Kitchen = 'kitchen',
  Parking = 'parking',
  RestaurantInHotel = 'restaurant_in_hotel',
  SpaServices = 'spa_services',
  SwimmingPool = 'swimming_pool',
}

/** The sections of a hotel's list of amenities, in display order. */
export enum AmenityDisplayGroup {
  Transport = 'transport',
  Dining = 'dining',
  Internet = 'internet',
  Family = 'family',
  Activities = 'activities',
  Conveniences = 'conveniences',
  GuestServices = 'guest_services',
  Accessibility = 'accessibility',
}

/** An amenity may appear in several sections. */
const SECTIONS: Readonly<Partial<Record<string, { title: string; codes: readonly string[] }>>> = {
  [AmenityDisplayGroup.Transport]: {
    title: 'Parking and Transportation',
    codes: ['airport_transfer', 'free_airport_transfer', 'electric_charging_station', 'parking', 'accessible_parking'],
  },
  [AmenityDisplayGroup.Dining]: {
    title: 'Food and drink',
    codes: [
      'all_inclusive',
      'bar',
      'free_all_meals',
      'free_breakfast',
      'free_breakfast_1_or_2_guests',
      'free_dinner',
      'free_lunch',
      'kitchen',
      'restaurant_in_hotel',
    ],
  },
  [AmenityDisplayGroup.Internet]: { title: 'Internet', codes: ['free_wifi', 'wifi'] },
  [AmenityDisplayGroup.Family]: { title: 'Family Friendly', codes: ['crib', 'pets_allowed', 'swimming_pool', 'water_park'] },
  [AmenityDisplayGroup.Activities]: {
    title: 'Things to do',
    codes: ['bar', 'casino', 'gym', 'hot_tub', 'spa_services', 'swimming_pool', 'water_park'],
  },
  [AmenityDisplayGroup.Conveniences]: {
    title: 'Conveniences',
    codes: ['air_conditioning', 'dry_cleaning_laundry', 'dryer', 'free_wifi', 'kitchen', 'washer', 'wifi'],
  },
  [AmenityDisplayGroup.GuestServices]: {
    title: 'Guest Services',
    codes: ['airport_transfer', 'dry_cleaning_laundry', 'free_airport_transfer', 'meeting_facility', 'spa_services'],
  },
  [AmenityDisplayGroup.Accessibility]: {
    title: 'Accessibility',
    codes: ['accessibility', 'accessible_bathroom', 'accessible_parking', 'accessible_wheelchair'],
  },
};

export const getAmenityGroupCodes = (group: string) => SECTIONS[group]?.codes ?? [];
export const getAmenityGroupTitle = (group: string) => SECTIONS[group]?.title ?? '';

/** One entry for each name, with all its codes. */
export function mergeAmenitiesByName(amenities: readonly HotelAmenity[]) {
  const codesByName = new Map<string, Set<string>>();
  for (const { name, categories } of amenities) {
    if (name) codesByName.set(name, new Set([...(codesByName.get(name) ?? []), ...(categories ?? [])]));
  }
  return [...codesByName].map(([name, codes]) => ({ name, categories: [...codes] }));
}

export function getAmenitiesOfGroup(amenities: readonly HotelAmenity[], group: string) {
  const codes = getAmenityGroupCodes(group);
  return mergeAmenitiesByName(amenities).filter(({ categories }) => categories.some((code) => codes.includes(code)));
}

/** The codes that have an icon. */
export function getHotelAmenityCategories(amenities: readonly HotelAmenity[]) {
  const codes = amenities.flatMap(({ categories }) => categories ?? []);
  return Object.values(HotelAmenityCode).filter((code) => codes.includes(code));
}

export const getAccessibleAmenityNames = (amenities: readonly HotelAmenity[]) =>
  amenities.flatMap(({ name, categories }) => (name && categories?.some((code) => /accessib(ility|le)/i.test(code)) ? [name] : []));
