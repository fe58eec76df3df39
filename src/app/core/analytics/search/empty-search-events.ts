import { inject, Injectable } from '@angular/core';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import { ANALYTICS_DATE_FORMAT } from '../../config/date-formats';
import type { AvailabilityRequest } from '../../model/flights/availability-request';
import { formatDateTime } from '../../model/time/station-time';
import { countSearchedGuests } from './searched-guests';

/** A search that found no flights in one direction or in both. */
export interface EmptySearch {
  availabilityRequest?: AvailabilityRequest | null;
  isRoundTrip: boolean;
  outboundEmpty: boolean;
  inboundEmpty: boolean;
  bookingWithPoints: boolean;
}

function getUnavailableDirection({ isRoundTrip, outboundEmpty, inboundEmpty }: EmptySearch) {
  if (!isRoundTrip) return outboundEmpty ? 'one-way' : '';
  return [outboundEmpty && 'outbound', inboundEmpty && 'inbound'].filter(Boolean).join('+');
}

const formatDay = (day: string | null) => formatDateTime(day, ANALYTICS_DATE_FORMAT) || null;

/** Reports searches without a result. */
@Injectable({ providedIn: 'root' })
export class EmptySearchEvents {
  private readonly analytics = inject(GoogleAnalyticsService);

  sendFlightsUnavailableEvent(search: EmptySearch) {
    const { availabilityRequest: request, isRoundTrip, bookingWithPoints } = search;
    const direction = getUnavailableDirection(search);
    if (!request || !direction) return;
    this.analytics.pushTag({
      event: 'flights_unavailable',
      origin: request.origin,
      destination: request.destination,
      departureDate: formatDay(request.beginDate),
      returnDate: isRoundTrip ? formatDay(request.endDate) : null,
      ...countSearchedGuests(request),
      book_with_points: bookingWithPoints,
      flight_direction: direction,
    });
  }
}
