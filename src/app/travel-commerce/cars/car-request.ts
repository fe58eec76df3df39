import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import type { User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import type { TravelCommerceItem, TravelCommerceLocation } from '../../core/model/booking/purchase';
import { OrderItemType } from '../../core/model/booking/purchase';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { getJourneyDate } from '../../core/model/flights/journey-times';
import type { Maybe } from '../../core/model/maybe';
import type { CarAvailabilityItem, CarAvailabilityRequest, CarParticipant, CarQuoteRequest } from '../api/car-availability';
import { AvailabilitySortType, EntityDepth } from '../api/order-codes';
import { findDefaultPrimaryPassenger, participantValuesFromBookingPassenger } from './car-driver';

dayjs.extend(utc);

const constants = { cultureCode: 'en-US', currencyCode: 'USD', quantity: 1 };

/** Times are local to the place. Reading them as UTC keeps the device's time zone from shifting them. */
const read = (time: string) => dayjs.utc(time);
const write = (time: dayjs.Dayjs) => time.format('YYYY-MM-DDTHH:mm:ss');

/** Rounds to the nearest full or half hour. */
export function roundCarRentalPickupDate(time: string) {
  const date = read(time);
  const minute = date.minute();
  return write(minute < 15 ? date.minute(0) : minute < 45 ? date.minute(30) : date.minute(0).add(1, 'hour'));
}

/** Rounds down to the full or half hour. */
export function roundCarRentalDropoffDate(time: string) {
  const date = read(time);
  return write(date.subtract(date.minute() % 30, 'minute'));
}

function buildRequest(locations: TravelCommerceLocation[], drivers: CarParticipant[]): CarAvailabilityRequest {
  return {
    requestList: [
      {
        ...constants,
        availabilitySortType: AvailabilitySortType.Relevance,
        forcePreferred: true,
        bookingSourceCode: 'US',
        catalogCode: 'INT',
        itemTypeCode: OrderItemType.CAR,
        locationAvailabilityList: locations,
        participantAvailabilityList: drivers,
      },
    ],
    entityDepth: EntityDepth.Infinite,
  };
}

const stops = (locationCode: Maybe<string>, ...times: Maybe<string>[]): TravelCommerceLocation[] =>
  times.map((usageDate) => ({ locationCode, usageDate, isTimeSet: true }));

const primaryDriver = (booking: Booking, user?: User | null): CarParticipant[] => {
  const driver = findDefaultPrimaryPassenger(booking);
  return driver ? [{ ...participantValuesFromBookingPassenger(driver, user), primaryFlag: true }] : [];
};

/** Cars are offered for one-way and return trips. */
export function canRent({ journeys }: Booking) {
  const [out, back, third] = journeys.map(({ designator }) => designator);
  return !!out && !third && (!back || (out.origin === back.destination && out.destination === back.origin));
}

/**
 * Requests cars at the trip's destination, from half an hour after the expected landing to an hour before the return flight, or for three
 * days.
 */
export function buildCarAvailabilityRequestFromBooking(booking: Booking, status: KnownStatus, user?: User | null): CarAvailabilityRequest {
  const [out, back] = booking.journeys;
  const { destination } = out!.designator;
  const arrival = getJourneyDate(false, status, out!);
  const pickUp = roundCarRentalPickupDate(write(read(arrival).add(30, 'minute')));
  const departure = back?.designator.departure;
  const dropOff = departure ? read(departure).subtract(1, 'hour') : read(pickUp).add(3, 'day');
  return buildRequest(stops(destination, pickUp, roundCarRentalDropoffDate(write(dropOff))), primaryDriver(booking, user));
}

/** Requests cars for the place and times of the one in the order. */
export function buildCarAvailabilityRequestFromOrder(item: Maybe<TravelCommerceItem>): CarAvailabilityRequest | undefined {
  if (!item) return undefined;
  const [pickUp, dropOff] = item.orderItemLocationList ?? [];
  const drivers = (item.orderItemParticipantList ?? []).map(
    ({ firstName, lastName, emailAddress, birthDate, participantTypeCode, isPrimary }, participantSequence) => ({
      firstName,
      lastName,
      emailAddress,
      birthDate,
      participantTypeCode,
      participantSequence,
      primaryFlag: !!isPrimary,
    }),
  );
  return buildRequest(stops(pickUp?.locationCode, pickUp?.usageDate, dropOff?.usageDate), drivers);
}

/** The same request for other times. */
export function withTimes(
  { requestList: [request], ...rest }: CarAvailabilityRequest,
  pickUp: string,
  dropOff: string,
): CarAvailabilityRequest {
  const locations = request.locationAvailabilityList.map((location, i) => ({ ...location, usageDate: i ? dropOff : pickUp }));
  return { ...rest, requestList: [{ ...request, locationAvailabilityList: locations }] };
}

/** Requests the price of a car, which can be added to the order once quoted. */
export function buildCarQuoteRequestBody(car: CarAvailabilityItem, booking: Booking): CarQuoteRequest {
  const sku = car.skuAvailabilityList?.[0];
  return {
    requestList: [
      {
        ...constants,
        itemAvailabilityKey: car.key,
        skuAvailabilityKey: sku?.key,
        skuAvailabilityToken: sku?.token,
        itemTypeCode: car.itemTypeCode,
        locationAvailabilityList: car.locationList ?? [],
        participantAvailabilityList: primaryDriver(booking),
      },
    ],
  };
}
