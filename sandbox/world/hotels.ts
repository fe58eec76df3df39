import { between, chance } from './seed';
import type { HotelHabit } from './special-cases';
import { hotelHabits, townWithoutHotels } from './special-cases';
import type { Station } from './stations';
import { isStation, stationOf, stations } from './stations';
import { addDays, daysFrom, offsetAt, weekday } from './time';

/** A hotel near an airport, with the same details every time. */
export interface Hotel {
  id: string;
  name: string;
  station: Station;
  stars: number;
  /** Up to 5. */
  rating: number;
  reviews: number;
  miles: number;
  /** The parts of town that it belongs to. */
  regions: string[];
  amenities: string[];
  rooms: Room[];
  /** In cents per night, paid at the hotel. */
  resortFee: number;
  habit?: HotelHabit;
}

export interface Room {
  name: string;
  beds: string;
  sleeps: number;
  amenities: string[];
  /** In cents, for an ordinary night. */
  price: number;
}

/** The terms on which a room is sold. */
export interface Terms {
  isRefundable: boolean;
  deal?: string;
}

export interface Stay {
  checkIn: string;
  checkOut: string;
}

const names = [
  'The Juniper',
  'Copper Lantern Hotel',
  'Harbor & Pine',
  'Hotel Marigold',
  'The Rising Tide',
  'Larkspur Suites',
  'The Early Bird',
  'Blue Door Inn',
  'Last Key Lodge',
  'Grand Meridian',
  'Sparrow House',
  'The Old Post Office',
  'Runway View Hotel',
  'Casa Verbena',
];

const neighborhoods = ['Downtown', 'Airport', 'Riverside'];
const destinations = ['Convention Center', 'Old Town'];

/** The regions that a search can be narrowed to. */
export function regionsOf(station: Station) {
  const first = (stations.indexOf(station) + 1) * 10;
  const numbered = (list: string[], from: number) =>
    list.map((name, i) => ({ regionId: String(first + from + i), name: `${name}, ${station.city}` }));
  return { neighborhoods: numbered(neighborhoods, 0), popularDestinations: numbered(destinations, 5) };
}

/** Codes and names of amenities. Hotels with at least this many stars always have them. */
export const amenityNames: Record<string, { name: string; stars: number }> = {
  free_wifi: { name: 'Free WiFi', stars: 1 },
  parking: { name: 'Parking', stars: 2 },
  air_conditioning: { name: 'Air conditioning', stars: 2 },
  free_breakfast: { name: 'Free breakfast', stars: 6 },
  gym: { name: 'Fitness center', stars: 3 },
  swimming_pool: { name: 'Outdoor pool', stars: 4 },
  restaurant_in_hotel: { name: 'Restaurant', stars: 4 },
  bar: { name: 'Bar', stars: 4 },
  spa_services: { name: 'Spa treatments', stars: 5 },
  free_airport_transfer: { name: 'Free airport shuttle', stars: 6 },
  pets_allowed: { name: 'Pets welcome', stars: 6 },
  accessible_bathroom: { name: 'Accessible bathroom', stars: 3 },
  accessible_wheelchair: { name: 'Wheelchair-accessible path of travel', stars: 3 },
};

function roomsOf(id: string, stars: number): Room[] {
  const base = 5000 + stars * stars * between(900, 1300, id, 'price');
  const room = (name: string, beds: string, sleeps: number, factor: number, amenities: string[] = []): Room => ({
    name,
    beds,
    sleeps,
    amenities: ['free_wifi', 'air_conditioning', ...amenities],
    price: Math.round(base * factor),
  });
  const rooms = [
    room('Standard Room', '1 Queen Bed', 2, 1),
    room('Double Room', '2 Queen Beds', 4, 1.2, ['crib']),
    room('Family Suite', '1 King Bed and 2 Twin Beds', 6, 1.7, ['crib', 'kitchen', 'accessible_bathroom']),
  ];
  return stars > 2 ? rooms : rooms.slice(0, 2);
}

function hotelAt(station: Station, name: string, i: number): Hotel {
  const id = `${station.code}-${i + 1}`;
  const stars = 1 + Math.ceil(chance(id, 'stars') * 4);
  const { neighborhoods: parts, popularDestinations: sights } = regionsOf(station);
  const part = parts[i % parts.length]!;
  const sight = sights[i % 4];
  return {
    id,
    name,
    station,
    stars,
    rating: Math.round(between(24, 49, id, 'rating')) / 10,
    reviews: Math.round(between(30, 2400, id, 'reviews')),
    miles: Math.round(between(4, 140, id, 'miles')) / 10,
    regions: [part.regionId, ...(sight ? [sight.regionId] : [])],
    amenities: Object.keys(amenityNames).filter((code) => stars >= amenityNames[code]!.stars || chance(id, code) < 0.35),
    rooms: roomsOf(id, stars),
    resortFee: stars === 5 ? 2500 : 0,
    habit: hotelHabits[name],
  };
}

export const hotelsNear = (code: string): Hotel[] =>
  isStation(code) && !townWithoutHotels.stations.some((each) => each === code)
    ? names.map((name, i) => hotelAt(stationOf(code), name, i))
    : [];

export const findHotel = (id: string) => hotelsNear(id.split('-')[0] ?? '').find((hotel) => hotel.id === id);

/** The refundable rate costs more but comes first, so the first rate isn't always the cheapest. Some hotels have no other rate. */
export const termsOf = (hotel: Hotel, room: Room): Terms[] => [
  { isRefundable: true },
  ...(hotel.habit || chance(hotel.id, 'flexible') > 0.4
    ? [{ isRefundable: false, ...(chance(hotel.id, room.name, 'deal') < 0.3 && { deal: 'Save 15%' }) }]
    : []),
];

/** In cents. */
export interface Price {
  nights: number[];
  exclusive: number;
  inclusive: number;
  /** Without the deal. */
  before: number | null;
  atDesk: number;
}

const TAX = 0.125;

/** What a stay costs. `change` is the factor by which the price has moved since it was shown. */
export function priceOf(hotel: Hotel, room: Room, { isRefundable, deal }: Terms, { checkIn, checkOut }: Stay, change = 1): Price {
  const days = daysFrom(checkIn, addDays(checkOut, -1));
  const factor = (isRefundable ? 1.12 : 1) * (deal ? 0.85 : 1) * change;
  const nights = days.map((day) => {
    const isWeekend = [5, 6].includes(weekday(day));
    return Math.round(room.price * (isWeekend ? 1.25 : 1) * between(0.9, 1.2, hotel.id, day) * factor);
  });
  const exclusive = nights.reduce((sum, night) => sum + night, 0);
  const inclusive = Math.round(exclusive * (1 + TAX));
  return { nights, exclusive, inclusive, before: deal ? Math.round(inclusive / 0.85) : null, atDesk: hotel.resortFee * days.length };
}

/** A day and time in the hotel's time zone, with its offset from UTC. */
export function hotelTime({ station }: Hotel, day: string, time: string) {
  const offset = offsetAt(station.zone, Date.parse(`${day}T${time}Z`));
  const two = (value: number) => String(value).padStart(2, '0');
  const minutes = Math.abs(offset);
  return `${day}T${time}.000${offset < 0 ? '-' : '+'}${two(Math.floor(minutes / 60))}:${two(minutes % 60)}`;
}

/** A room that the partner has booked with a flight. */
export interface HotelReservation {
  bookingKey: string;
  itinerary: string;
  confirmation: string;
  hotel: Hotel;
  room: Room;
  terms: Terms;
  stay: Stay;
  /** In cents, as charged. */
  total: number;
  exclusive: number;
  guest: { given: string; family: string; email: string };
  isRecorded: boolean;
  /** How many more requests for the status are answered with "not yet". */
  openQuestions: number;
}
