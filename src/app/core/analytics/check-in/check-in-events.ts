/*
 * Reports the start of check-in, changes to contact details and the completed check-in as
 * analytics tags. Each sender returns silently if the booking or journey is missing. The first two
 * share `describe`, which summarises the booking, its guests and the journey, and the last sends a
 * shorter set built on `describeJourney`. The service keeps no state of its own; whether the
 * traveller is signed in is read from the store when a tag is built.
 */
import { inject, Injectable } from '@angular/core';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import type { Booking, Journey, Passenger, PassengerAddress } from '../../model/booking/booking';
import { isBagSsr } from '../../model/booking/ssr-codes';
import { journeyDateTimeInUtc } from '../../model/flights/journey-times';
import type { Maybe } from '../../model/maybe';
import { airlineNow } from '../../model/time/airline-now';
import { StoreService } from '../../state/store-service';
import { analyticsTime, getFlightNumber } from '../ecommerce/journey-parameters';
import { getPaxCounts } from '../ecommerce/shared-parameters';

/**
 * Text made of spaces counts as blank, just like null and undefined.
 */
const isBlank = (text: Maybe<string>) => !text?.trim();

/**
 * Gives 0 to 4 for each guest, and the sender adds these up, so the total can exceed the number of
 * guests.
 */
const countMissingDetails = ({ name, info }: Passenger) =>
  [name?.first, name?.last, info?.gender, info?.dateOfBirth].filter(isBlank).length;

/**
 * Only addresses with the status "Contact" are considered, and one with the field filled in is
 * enough. A guest without any addresses counts as lacking it.
 */
const lacksContact = (field: 'emailAddress' | 'phone') => (guest: Passenger) =>
  !guest.addresses?.some((address: PassengerAddress) => address.status === 'Contact' && !isBlank(address[field]));

/**
 * Dividing milliseconds by 36,000 gives hundredths of an hour, which are rounded and then divided
 * by 100 to keep two decimals: 95,400,000 ms becomes 2650 and then 26.5. The result is negative
 * once the departure has passed.
 */
const getHoursUntilDeparture = (journey: Journey) =>
  Math.round((Date.parse(journeyDateTimeInUtc(journey, null, true)) - airlineNow()) / 36_000) / 100;

/**
 * Needs a journey with at least one segment, and reports the number of the first flight only. The
 * journey is compared by key, so it may be a different object from the one in the booking. Any
 * journey but the booking's first counts as inbound.
 */
const describeJourney = ({ journeys }: Booking, journey: Journey) => ({
  origin: journey.designator.origin,
  destination: journey.designator.destination,
  departure: journey.designator.departure,
  arrival: journey.designator.arrival,
  hours_until_departure: getHoursUntilDeparture(journey),
  flight_number: getFlightNumber(journey.segments[0]!),
  flight_direction: journeys[0]?.journeyKey === journey.journeyKey ? 'outbound' : 'inbound',
});

/** Reports travellers' progress through check-in. It counts the guests who can be contacted, but never sends their contact details. */
@Injectable({ providedIn: 'root' })
export class CheckInEvents {
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly store = inject(StoreService);

  sendCheckInStartEvent(booking: Maybe<Booking>, journey: Maybe<Journey>) {
    if (!booking || !journey) return;
    const missing = booking.passengers.reduce((sum, { value }) => sum + countMissingDetails(value), 0);
    this.analytics.pushTag({ event: 'check_in_start', ...this.describe(booking, journey), pax_missing_details: missing });
  }

  /** The numbers count the guests whose email address or phone number was changed. */
  sendCheckInContactUpdateEvent(booking: Maybe<Booking>, journey: Maybe<Journey>, emailUpdates: number, smsUpdates: number) {
    if (!booking || !journey) return;
    const updates = { pax_update_email: emailUpdates, pax_update_sms: smsUpdates };
    this.analytics.pushTag({ event: 'check_in_contact_update', ...this.describe(booking, journey), ...updates });
  }

  /** `position` is the device's location, if it is known. */
  sendCheckInEvent(booking: Maybe<Booking>, journey: Maybe<Journey>, position?: { latitude: number; longitude: number } | null) {
    if (!booking || !journey) return;
    // Picks just two of the counts, while `describe` spreads them all.
    const { adult_passengers, child_passengers } = getPaxCounts(booking);
    this.analytics.pushTag({
      event: 'check_in',
      record_locator: booking.recordLocator,
      ...describeJourney(booking, journey),
      latitude: position?.latitude ?? 'not_provided',
      longitude: position?.longitude ?? 'not_provided',
      journey_key: journey.journeyKey,
      adult_passengers,
      child_passengers,
    });
  }

  private describe(booking: Booking, journey: Journey) {
    const guests = booking.passengers.map(({ value }) => value);
    // One entry for each guest on each segment of this journey, so a single seat or bag on any
    // flight is enough to set the flags below. Seats and bags on the booking's other journeys
    // don't count.
    const stays = journey.segments.flatMap(({ passengerSegment }) => passengerSegment.map(({ value }) => value));
    // The missing contacts are counted over all guests in the booking, not per segment, so a guest
    // on two flights counts once.
    return {
      ...getPaxCounts(booking),
      record_locator: booking.recordLocator,
      booking_date: analyticsTime(booking.info?.bookedDate),
      ...describeJourney(booking, journey),
      pax_missing_email: guests.filter(lacksContact('emailAddress')).length,
      pax_missing_sms: guests.filter(lacksContact('phone')).length,
      has_seats: stays.some(({ seats }) => !!seats?.length),
      has_bags: stays.some(({ ssrs }) => ssrs?.some(({ ssrCode }) => isBagSsr(ssrCode))),
      guest_checkin: !this.store.snapshot().authenticated,
    };
  }
}
