import { inject, Injectable } from '@angular/core';
import type { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { getPaxCounts } from '../guests/guest-counts';
import type { AvailabilityRequest } from '../model/availability-request';

/** Turns what happens in the app into analytics events. */
@Injectable({ providedIn: 'root' })
export class GoogleAnalyticsSendService implements AnalyticsService {
  private readonly analytics = inject(GoogleAnalyticsService);

  sendModalViewEvent(modalId: string) {
    this.analytics.pushTag({ event: 'modal_view', modal_id: modalId });
  }

  sendClickEvent(text: string, detail: string) {
    this.analytics.pushTag({ event: 'track_click', clicked_element: text, event_detail: detail });
  }

  sendFlightSearchSubmitted(request: AvailabilityRequest, flexibleSearch = false, bookWithPoints = false, recentSearchSelected = false) {
    const { adultCount, childCount, infantCount = 0 } = getPaxCounts(request, null, request.beginDate);
    this.analytics.pushTag({
      event: 'flight_search_submitted',
      origin: request.origin,
      destination: request.destination,
      departureDate: request.beginDate,
      returnDate: request.endDate,
      adult_passengers: adultCount,
      child_passengers: childCount,
      infant_passengers: infantCount,
      flexible_search: flexibleSearch,
      book_with_points: bookWithPoints,
      recent_search_selected: recentSearchSelected,
    });
  }

  sendFlightSearchUi(interaction: string) {
    this.analytics.pushTag({ event: 'flight_search_ui', interaction });
  }
}
