/*
 * Lists the journeys before and after a change in the same shape, with prices, fare classes and
 * each passenger's bundle and service codes, so that the two can be compared.
 */
import type { Booking } from '../../core/model/booking/booking';
import { getJourneyPriceInfo } from '../changes/journey-price';

/**
 * Without a booking the result is undefined, not an empty list.
 */
const listJourneys = (booking: Booking | null) =>
  booking?.journeys.map((journey) => ({
    ...getJourneyPriceInfo(journey, booking),
    segmentInfo: journey.segments.map(({ flightReference, fares, passengerSegment }) => ({
      flightReference,
      productClass: fares?.[0]?.productClass,
      passengerInfo: passengerSegment.map(({ value: { bundleCode, ssrs } }) => ({ bundleCode, ssrs: ssrs?.map(({ ssrCode }) => ssrCode) })),
    })),
  }));

/** The trip's details for the report of a refused payment. */
export const bookingChangeSummary = (booking: Booking | null, original: Booking | null) => ({
  queryParams: document.location.search,
  pnr: booking?.recordLocator,
  originalJourneyInfo: listJourneys(original),
  stateJourneyInfo: listJourneys(booking),
});
