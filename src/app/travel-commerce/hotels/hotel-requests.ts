/*
 * Builds the request bodies for searching, booking and recording a hotel room. The functions only
 * rearrange their arguments; they send and keep nothing themselves. Recording comes after booking,
 * because it needs the confirmation from the booking's answer, along with the same booking, hotel
 * and booker. Fields left undefined vanish when a body is serialized as JSON.
 */
import type { Booking } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { countPassengerTypes } from '../../core/model/booking/booking-predicates';
import type { HotelBooker } from '../../core/model/hotels/hotel-booker';
import type { HotelOccupancy } from '../../core/model/hotels/hotel-record';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { dateOf } from '../../core/model/time/calendar-day';
import type { HotelProperty } from './hotel-property';
import type { HotelSearchParams } from './search-params';

/** The partner's confirmation of a booked room. */
export interface HotelConfirmation {
  /**
   * Both values must be non-empty: ExpediaService treats an answer that lacks one of them as no
   * confirmed room, and records nothing.
   */
  bookingRetrievalUrl: string;
  expediaConfirmationNumber: string;
}

/** The guests per room, always for one room: "2-5,9" means two adults and children aged 5 and 9. */
export const occupancyList = ({ adultCount, childrenAges }: HotelOccupancy) => [
  [adultCount, ...(childrenAges.length ? [childrenAges.join(',')] : [])].join('-'),
];

export function searchBody({ stationCode, dates, occupancy, salesChannel, amenities, starRatings, ...filters }: HotelSearchParams) {
  const { minimumGuestRating, minimumTotalPrice, maximumTotalPrice } = filters;
  // Filters that are empty or 0 are left out, since spreading undefined or 0 adds no fields: a
  // minimum price of 0 sends no minimumTotalPrice. Any other field that lands in `filters` isn't
  // sent.
  return {
    airportCode: stationCode,
    checkIn: dates.checkIn,
    checkOut: dates.checkOut,
    occupancy: occupancyList(occupancy),
    salesChannel,
    ...(amenities?.length && { amenities }),
    ...(starRatings?.length && { starRatings }),
    ...(minimumGuestRating && { minimumGuestRating }),
    ...(minimumTotalPrice && { minimumTotalPrice }),
    ...(maximumTotalPrice && { maximumTotalPrice }),
  };
}

/** Contains the card, so it is only sent, and never stored or reported. */
export function bookBody(link: string, { journeys: [journey], bookingKey }: Booking, payment: PaymentInfo, booker: HotelBooker) {
  const { address, name } = payment;
  // "2031-07" gives the year "2031" and the month "07", both still strings. A day after them is
  // ignored, and without a date both are undefined.
  const [year, month] = payment.expirationDate?.split('-') ?? [];
  // The room is in the booker's name and the card in the payer's, who may be different people. The
  // flight fields describe the first journey only, so DepartureFlightDate is the outbound
  // departure here, unlike in `recordBody`.
  return {
    Url: link,
    DepartureFlightDate: journey?.designator.departure,
    OriginStation: journey?.designator.origin,
    DestinationStation: journey?.designator.destination,
    BookingKey: bookingKey,
    Email: booker.email,
    Phone: booker.phone,
    Rooms: [{ GivenName: booker.given_name, FamilyName: booker.family_name }],
    Payments: [
      {
        CardNumber: payment.accountNumber?.replaceAll('-', ''),
        CardExpirationMonth: month,
        CardExpirationYear: year,
        CardSecurityCode: payment.cvv,
        CardHolderFirstName: name?.first,
        CardHolderLastName: name?.last,
        CardHolderAddress: {
          street1: address?.line1,
          street2: address?.line2,
          city: address?.city,
          state: address?.state,
          zip: address?.zip?.trim(),
        },
      },
    ],
  };
}

export function recordBody(confirmation: HotelConfirmation, booking: Booking, hotel: HotelProperty, booker: HotelBooker) {
  const [out, back] = booking.journeys;
  const counts = countPassengerTypes(booking.passengers);
  const { selectedRoom: room } = hotel;
  // The flight dates are seen from the hotel: the outbound journey gives ArrivalFlightDate, and
  // the return journey gives DepartureFlightDate, which is an explicit null for a one-way trip.
  // The flight counts come from the passengers but HotelOccupancy from the stay, so the two may
  // differ. Name and prices are those of the chosen room, and undefined without one.
  return {
    PropertyID: hotel.propertyId,
    CheckInDate: hotel.checkInDate,
    CheckOutDate: hotel.checkOutDate,
    ArrivalFlightDate: dateOf(out?.designator.departure),
    DepartureFlightDate: dateOf(back?.designator.departure) ?? null,
    OriginStation: out?.designator.origin,
    DestinationStation: out?.designator.destination,
    FlightAdults: (counts[PAXTypes.ADT] ?? 0) + (counts[PAXTypes.ADC] ?? 0),
    FlightChildren: counts[PAXTypes.CHD] ?? 0,
    HotelOccupancy: occupancyList(hotel.occupancy),
    Bundle: out?.segments[0]?.passengerSegment[0]?.value.bundleCode,
    BookingKey: booking.bookingKey,
    GuestCustomerId: booker.customerNumber,
    GuestEmail: booker.email,
    GuestFirstName: booker.given_name,
    GuestLastName: booker.family_name,
    RoomName: room?.data.room_name,
    HotelPrice: room?.totalInclusivePrice,
    TaxesAndFees: room?.totalTaxesAndFees,
    ConfirmationNumber: confirmation.expediaConfirmationNumber,
    BookingRetrievalLink: confirmation.bookingRetrievalUrl,
  };
}
