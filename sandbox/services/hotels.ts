import type { Call, Service, Wire } from '../kernel/call';
import { Missing, Page, Refusal, Status } from '../kernel/call';
import { scheduleOf } from '../world/booking';
import type { Hotel, HotelReservation, Price, Room, Stay, Terms } from '../world/hotels';
import { amenityNames, findHotel, hotelsNear, hotelTime, priceOf, regionsOf, termsOf } from '../world/hotels';
import { cardsHotelsRefuse } from '../world/special-cases';
import { stationOf } from '../world/stations';
import { addDays, localDate } from '../world/time';
import type { World } from '../world/world';
import { hotelPicture, pictureKinds } from './hotel-pictures';

/** Demo trips that have a hotel room from the start. The room can't be cancelled. */
const TRIPS_WITH_HOTEL = ['AHEADX', 'FAMILY'];

const reservations = new WeakMap<World, Map<string, HotelReservation>>();

function reservationsOf(world: World) {
  const known = reservations.get(world);
  if (known) return known;
  const fresh = new Map<string, HotelReservation>();
  reservations.set(world, fresh);
  return fresh;
}

const money = (cents: number) => ({ request_currency: { value: (cents / 100).toFixed(2), currency: 'USD' } });
const keyOf = (...parts: (string | number)[]) => Buffer.from(parts.join('|')).toString('base64url');

/** The number of guests in a text like "2-5,9": the adults, a hyphen and the children's ages. */
function guestsIn(occupancy: string) {
  const [adults = '1', ages] = occupancy.split('-');
  return Number(adults) + (ages ? ages.split(',').length : 0);
}

const pricingForm = (occupancy: string, price: Price) => ({
  [occupancy]: {
    nightly: price.nights.map((night) => [{ type: 'base_rate', value: (night / 100).toFixed(2), currency: 'USD' }]),
    totals: {
      inclusive: money(price.inclusive),
      exclusive: money(price.exclusive),
      ...(price.before && { inclusive_strikethrough: money(price.before) }),
      ...(price.atDesk && { property_fees: money(price.atDesk) }),
    },
  },
});

/** Cancelling costs one night from three days before the arrival, and the full price from the evening before. */
const penaltiesOf = (hotel: Hotel, { checkIn }: Stay) => {
  const [first, second] = [hotelTime(hotel, addDays(checkIn, -3), '18:00:00'), hotelTime(hotel, addDays(checkIn, -1), '18:00:00')];
  return [
    { start: first, end: second, nights: '1', currency: 'USD' },
    { start: second, end: hotelTime(hotel, checkIn, '23:59:00'), percent: '100%', currency: 'USD' },
  ];
};

function rateForm(hotel: Hotel, room: Room, terms: Terms, stay: Stay, occupancy: string) {
  const token = keyOf(hotel.id, hotel.rooms.indexOf(room), Number(terms.isRefundable), stay.checkIn, stay.checkOut);
  return {
    refundable: terms.isRefundable,
    occupancy_pricing: pricingForm(occupancy, priceOf(hotel, room, terms, stay)),
    bed_groups: {
      [keyOf(room.beds)]: { description: room.beds, links: { price_check: { method: 'GET', href: `/v3/check?token=${token}` } } },
    },
    cancel_penalties: terms.isRefundable ? penaltiesOf(hotel, stay) : [],
    nonrefundable_date_ranges: [],
    ...(terms.deal && { promotions: { deal: { id: '1', description: terms.deal } } }),
    links: { payment_options: { method: 'GET', href: `/v3/payment-options?token=${token}` } },
  };
}

const amenityForm = (code: string) => ({ name: amenityNames[code]?.name ?? code.replaceAll('_', ' '), categories: [code] });

function imagesOf({ id }: Hotel, address: string, kinds = pictureKinds, room = 0) {
  const house = Number(id.split('-')[1]) + room;
  return kinds.map(({ name, category, description }, i) => ({
    caption: description,
    category,
    category_description: description,
    hero_image: i === 0,
    details: ['350', '1000'].map((size) => ({ size, url: `${address}/gateway/hotels/pictures/${name}-${house}.svg?width=${size}` })),
  }));
}

function propertyForm(hotel: Hotel, address: string) {
  const { id, name, station, stars, rating, reviews, miles, amenities, resortFee } = hotel;
  const has = (code: string) => amenities.includes(code);
  return {
    propertyId: id,
    propertyName: name,
    propertyPhone: '1-800-555-0142',
    propertyAddress: { line1: `${100 + miles * 10} Main Street`, city: station.city, state: station.state ?? '', zip: '80202' },
    guestRating: { overall: rating.toFixed(1), count: reviews },
    propertyRating: { rating: stars.toFixed(1) },
    distanceToAirport: miles,
    images: imagesOf(hotel, address, has('swimming_pool') ? undefined : pictureKinds.filter((kind) => kind.name !== 'pool')),
    amenities: amenities.map(amenityForm),
    descriptions: {
      headline: `In ${station.city}, ${miles} miles from the airport`,
      amenities: 'Rest, work or meet friends: there is room for all of it.',
      dining: has('restaurant_in_hotel') ? 'Dinner is served until 10 PM.' : undefined,
      attractions: `City Museum - 0.6 mi / 1 km<br/> Botanic Garden - 1.2 mi / 2 km<br/>`,
    },
    checkin: {
      begin_time: '3:00 PM',
      end_time: 'midnight',
      instructions: '<ul><li>Bring a photo ID and a credit card.</li><li>The youngest guest to check in is 18.</li></ul>',
      special_instructions: 'The front desk is open around the clock.',
    },
    checkout: { time: '11:00 AM' },
    policies: { know_before_you_go: '<ul><li>Children stay for free in the beds that are there.</li></ul>' },
    fees: {
      ...(resortFee && { mandatory: `<p>You pay at the hotel:</p><ul><li>Resort fee: USD ${resortFee / 100} per night</li></ul>` }),
      optional: '<ul><li>Late check-out: USD 30</li></ul>',
    },
    attributes: {
      general: ['Smoke-free property'],
      ...(has('pets_allowed') && { pets: ['Pets allowed', 'USD 25 per pet and night'] }),
    },
  };
}

function offerForm(hotel: Hotel, stay: Stay, occupancy: string, address: string) {
  const rooms = hotel.rooms.filter(({ sleeps }) => sleeps >= guestsIn(occupancy));
  return {
    ...propertyForm(hotel, address),
    roomsAvailable: rooms.map((room, i) => ({
      room_name: room.name,
      amenities: room.amenities.map(amenityForm),
      images: imagesOf(
        hotel,
        address,
        pictureKinds.filter(({ name }) => ['room', 'bathroom'].includes(name)),
        i,
      ),
      occupancy: { max_allowed: { total: room.sleeps } },
      rates: termsOf(hotel, room).map((terms) => rateForm(hotel, room, terms, stay, occupancy)),
    })),
  };
}

const cheapest = (hotel: Hotel, stay: Stay) =>
  Math.min(...hotel.rooms.flatMap((room) => termsOf(hotel, room).map((terms) => priceOf(hotel, room, terms, stay).inclusive))) / 100;

function search({ body, address, bearer }: Call) {
  if (!bearer) throw new Missing('The hotel service would refuse a search without an identity token.');
  const { airportCode, checkIn, checkOut, occupancy, regionID, amenities, starRatings } = body as Record<string, Wire>;
  if (!(checkIn < checkOut)) throw new Status(400, { error: 'A stay has at least one night.' });
  const { minimumGuestRating = 0, minimumTotalPrice = 0, maximumTotalPrice = Infinity } = body as Record<string, number>;
  const stay = { checkIn, checkOut };
  const hotels = hotelsNear(airportCode).filter(
    (hotel) =>
      (!Number(regionID) || hotel.regions.includes(String(regionID))) &&
      (amenities ?? []).every((code: string) => hotel.amenities.includes(code)) &&
      (!starRatings || starRatings.map(Number).includes(hotel.stars)) &&
      // The search uses a scale up to 10, the hotels one up to 5.
      hotel.rating * 2 >= minimumGuestRating &&
      cheapest(hotel, stay) >= minimumTotalPrice &&
      cheapest(hotel, stay) <= maximumTotalPrice,
  );
  const offers = hotels.map((hotel) => offerForm(hotel, stay, occupancy[0], address)).filter(({ roomsAvailable }) => roomsAvailable.length);
  const regions = hotelsNear(airportCode).length ? regionsOf(stationOf(airportCode)) : { neighborhoods: [], popularDestinations: [] };
  return { availability: offers, ...regions };
}

/** The offer behind one of the partner's links. */
function offerIn(link: unknown) {
  const token = /token=([\w-]+)/.exec(String(link))?.[1] ?? '';
  const [id = '', room, isRefundable, checkIn = '', checkOut = '', change = '1'] = Buffer.from(token, 'base64url').toString().split('|');
  const hotel = findHotel(id);
  const found = hotel?.rooms[Number(room)];
  const terms = found && termsOf(hotel, found).find((each) => Number(each.isRefundable) === Number(isRefundable));
  if (!terms) throw new Status(400, { error: 'The link leads to no room.' });
  return {
    hotel: hotel,
    room: found,
    terms,
    stay: { checkIn, checkOut },
    change: Number(change),
    parts: [id, room!, isRefundable!, checkIn, checkOut],
  };
}

function checkPrice({ body }: Call) {
  const { hotel, room, terms, stay, parts } = offerIn(body['PriceCheckToken']);
  const { habit } = hotel;
  if (habit && !habit.priceTimes) return { status: 'sold_out' };
  const change = habit?.priceTimes ?? 1;
  const [occupancy = '1'] = body['Occupancy'] as string[];
  return {
    status: habit ? 'price_changed' : 'available',
    occupancy_pricing: pricingForm(occupancy, priceOf(hotel, room, terms, stay, change)),
    links: { book: { method: 'POST', href: `/v3/itineraries?token=${keyOf(...parts, change)}` } },
  };
}

function book({ body, world }: Call) {
  const { Url, BookingKey, Email, Rooms, Payments } = body as Record<string, Wire>;
  if (!BookingKey) throw new Status(400, { error: 'A room is booked with a flight.' });
  if (cardsHotelsRefuse.numbers.some((number) => number === Payments[0].CardNumber))
    throw new Refusal('HT1', 'The hotel refuses the card.');
  const { hotel, room, terms, stay, change } = offerIn(Url);
  const { inclusive: total, exclusive } = priceOf(hotel, room, terms, stay, change);
  const itinerary = String(8_000_000_000_000 + Math.floor(Math.random() * 1e12));
  const [{ GivenName: given, FamilyName: family }] = Rooms;
  const guest = { given, family, email: Email };
  const confirmation = `EXP${itinerary.slice(-7)}`;
  const reservation = { bookingKey: BookingKey, itinerary, confirmation, hotel, room, terms, stay, total, exclusive, guest };
  reservationsOf(world).set(BookingKey, { ...reservation, isRecorded: false, openQuestions: 2 });
  return { bookingRetrievalUrl: `/v3/itineraries/${itinerary}`, expediaConfirmationNumber: confirmation };
}

function record({ body, world }: Call) {
  const reservation = reservationsOf(world).get(String(body['BookingKey']));
  if (!reservation) throw new Status(404, { error: 'There is no room to record.' });
  reservation.isRecorded = true;
  return {};
}

function status({ query, world }: Call) {
  const reservation = reservationsOf(world).get(query['bookingKey'] ?? '');
  if (!reservation || reservation.openQuestions-- > 0)
    return { itinerary_id: null, property_confirmation_number: null, expedia_confirmed: false };
  return { itinerary_id: reservation.itinerary, property_confirmation_number: reservation.confirmation.slice(3), expedia_confirmed: true };
}

/** The hotel room of a demo trip, for the dates of its flights. */
function demoReservation(world: World, bookingKey: string): HotelReservation | undefined {
  const booking = TRIPS_WITH_HOTEL.map((locator) => world.bookings.find(locator)).find((trip) => trip?.key === bookingKey);
  if (!booking) return undefined;
  const [out, back] = booking.journeys.map(scheduleOf);
  if (!out || !back) return undefined;
  const hotel = hotelsNear(out.to)[0]!;
  const room = hotel.rooms[0]!;
  const stay = { checkIn: localDate(out.arrival, hotel.station.zone), checkOut: localDate(back.departure, hotel.station.zone) };
  const terms = { isRefundable: false };
  const { inclusive: total, exclusive } = priceOf(hotel, room, terms, stay);
  // The room keeps its name even if that guest no longer travels.
  const { name, email } = booking.contacts[0]!;
  const guest = { given: name.first ?? '', family: name.last ?? '', email: email ?? '' };
  const itinerary = '8123456789012';
  return {
    bookingKey,
    itinerary,
    confirmation: 'EXP6789012',
    hotel,
    room,
    terms,
    stay,
    total,
    exclusive,
    guest,
    isRecorded: true,
    openQuestions: 0,
  };
}

/** The room that was booked with a trip. It stays booked for the same nights when the flights are changed or canceled. */
export function reservationFor(world: World, key: string) {
  const known = reservationsOf(world);
  const reservation = known.get(key) ?? demoReservation(world, key);
  if (reservation) known.set(key, reservation);
  return reservation;
}

export const hasRoom = (world: World, bookingKey: string) => !!reservationFor(world, bookingKey);

function details({ query, world, address }: Call) {
  const reservation = reservationFor(world, query['bookingKey'] ?? '');
  if (!reservation) return new Page('null', 'json');
  const { hotel, room, terms, stay, guest, total, exclusive } = reservation;
  const billed = (cents: number) => ({ billable_currency: { value: (cents / 100).toFixed(2), currency: 'USD' } });
  return {
    itinerary: {
      itinerary_id: reservation.itinerary,
      property_confirmation_number: reservation.confirmation.slice(3),
      email: guest.email,
      destination_station: hotel.station.code,
      rooms: [
        {
          checkin: stay.checkIn,
          checkout: stay.checkOut,
          name: room.name,
          bed_group_name: room.beds,
          given_name: guest.given,
          family_name: guest.family,
          occupancy: { max_allowed: { total: room.sleeps } },
          rate: {
            cancel_penalties: terms.isRefundable ? penaltiesOf(hotel, stay) : [],
            pricing: { totals: { inclusive: billed(total), exclusive: billed(exclusive) } },
          },
        },
      ],
    },
    propertyData: propertyForm(hotel, address),
  };
}

/** The hotel partner, behind the airline's own hotel service. */
export const hotels: Service = {
  path: 'gateway/hotels',
  rest: {
    'POST availability': search,
    'POST region_availability': search,
    'POST payment_options': ({ body }) => {
      const { hotel } = offerIn(body['PaymentOptionsToken']);
      const all = ['Visa', 'Mastercard', 'AmericanExpress', 'Discover'];
      return { valid_card_options: hotel.stars > 2 ? all : all.slice(0, 2), processing_country: 'US' };
    },
    'POST price_check': checkPrice,
    'POST record_booking': record,
    'GET booking_status': status,
    'GET booking': details,
    'GET pictures/:name': ({ params }) => {
      const picture = hotelPicture(params['name']!.replace(/\.svg$/, ''));
      if (!picture) throw new Status(404, { error: 'Unknown picture.' });
      return new Page(picture, 'svg', false, { 'Cache-Control': 'max-age=3600' });
    },
  },
};

/** Receives card numbers, so it is behind the gateway for cards. */
export const hotelPayment: Service = { path: 'pci/hotels-payment', rest: { 'POST book': book } };
