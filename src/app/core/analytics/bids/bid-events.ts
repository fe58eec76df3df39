/*
 * Builds one analytics tag for each step of a bid and pushes it to the analytics service. Every
 * sender takes a booking and a flight key, which `bidSharedParams` turns into the common fields
 * with the help of `findFlight`. The sender then adds its event name and the fields of its own
 * step. No state is kept between calls, so the senders can be called in any order.
 */
import { inject, Injectable } from '@angular/core';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import type { Booking, Journey, Segment } from '../../model/booking/booking';
import { analyticsTime, getFlightNumber, getJourneyDirection, getStopType } from '../ecommerce/journey-parameters';
import { getPaxCounts } from '../ecommerce/shared-parameters';
import { describeJourneyKey } from './describe-journey-key';

/**
 * Curried so that the same test serves both `some` and `find` below.
 */
const isFlightOf = (flightKey: string) => (segment: Segment) => segment.segmentKey === flightKey;

/** Finds a single segment by its key, or a whole journey by the journey's key. */
function findFlight({ journeys }: Booking, flightKey: string) {
  // Gives -1 when neither a journey nor a segment has the key. `journeys[-1]` is then undefined,
  // and the optional chaining below carries that through without throwing.
  const index = journeys.findIndex(({ journeyKey, segments }) => journeyKey === flightKey || segments.some(isFlightOf(flightKey)));
  const journey: Journey | undefined = journeys[index];
  const segment = journey?.segments.find(isFlightOf(flightKey));
  // For a segment's key, the result is a copy of the journey cut down to that segment, with the
  // segment's stations and times. Code that expects a journey then describes the single flight:
  // the key "second" yields the number Q32 and not "Q31,Q32". The copy leaves the booking
  // untouched.
  return { index, journey: journey && (segment ? { ...journey, designator: segment.designator, segments: [segment] } : journey) };
}

function bidSharedParams(booking: Booking, flightKey: string) {
  const { index, journey } = findFlight(booking, flightKey);
  // The direction depends on the journey's place in the booking, so the index must be that of the
  // uncut list.
  const direction = getJourneyDirection(booking.journeys.length, index);
  const stopType = journey && getStopType(journey);
  // An unknown key still gives a tag with the booking's own fields; the stations and flight number
  // are then undefined.
  return {
    record_locator: booking.recordLocator,
    booking_date: analyticsTime(booking.info?.bookedDate),
    ...getPaxCounts(booking),
    origin: journey?.designator.origin,
    destination: journey?.designator.destination,
    flight_number: journey?.segments.map(getFlightNumber).join(','),
    journey_type: stopType === 'layover' ? 'connection' : stopType,
    flight_direction: direction,
    departure_date: analyticsTime(journey?.designator.departure),
    ...(direction === 'outbound' && { return_date: analyticsTime(journey?.designator.arrival) }),
  };
}

/**
 * Reports how guests of an overbooked flight respond when they are offered another one. A flight is identified by its segment's or
 * journey's key.
 */
@Injectable({ providedIn: 'root' })
export class BidEvents {
  private readonly analytics = inject(GoogleAnalyticsService);

  sendBidInvitation(booking: Booking, flightKey: string) {
    this.analytics.pushTag({ event: 'bid_invitation', ...bidSharedParams(booking, flightKey) });
  }

  sendBidSelected(booking: Booking, flightKey: string, bidPerPassenger: number, bidsOffered: readonly number[]) {
    // The bid is made per guest but reported for the whole booking: 200 for three guests becomes
    // 600. The offers stay per guest, as in "100|200|300".
    const bid = { bid_amount: bidPerPassenger * booking.passengers.length, bids_offered: bidsOffered.join('|') };
    this.analytics.pushTag({ event: 'bid_selected', ...bidSharedParams(booking, flightKey), ...bid });
  }

  sendAlternateFlightSelected(booking: Booking, flightKey: string, alternateJourneyKey: string, alternatesOffered: number) {
    const choice = { alternate_flight: describeJourneyKey(alternateJourneyKey), alternates_offered: alternatesOffered };
    this.analytics.pushTag({ event: 'alternate_flight_selected', ...bidSharedParams(booking, flightKey), ...choice });
  }

  /** `bidAmount` is the total for all guests. */
  sendBidConfirmed(booking: Booking, flightKey: string, alternateJourneyKey: string, bidAmount: number) {
    // Unlike in `sendBidSelected`, the amount isn't multiplied here, so passing a price per guest
    // would report too little.
    const bid = { alternate_flight: describeJourneyKey(alternateJourneyKey), bid_amount: bidAmount };
    this.analytics.pushTag({ event: 'bid_confirmed', ...bidSharedParams(booking, flightKey), ...bid });
  }
}
