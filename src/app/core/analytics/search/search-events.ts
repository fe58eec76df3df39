import { inject, Injectable } from '@angular/core';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import type { AvailabilityRequest } from '../../model/flights/availability-request';
import { countSearchedGuests } from './searched-guests';

/** Reports what travellers search for. */
@Injectable({ providedIn: 'root' })
export class SearchEvents {
  private readonly analytics = inject(GoogleAnalyticsService);

  sendFlightSearchSubmitted(
    request: AvailabilityRequest,
    { flexibleSearch = false, bookWithPoints = false, recentSearchSelected = false } = {},
  ) {
    this.analytics.pushTag({
      event: 'flight_search_submitted',
      origin: request.origin,
      destination: request.destination,
      departureDate: request.beginDate,
      returnDate: request.endDate,
      ...countSearchedGuests(request),
      flexible_search: flexibleSearch,
      book_with_points: bookWithPoints,
      recent_search_selected: recentSearchSelected,
    });
  }

  /** For a search that was started elsewhere, with only its stations. */
  sendPartialFlightSearch({ origin, destination }: { origin?: string | null; destination?: string | null }) {
    this.analytics.pushTag({ event: 'partial_flight_search', origin, destination });
  }

  sendFlightSearchUi(interaction: 'recent search open' | 'select recent search' | 'reverse airports') {
    this.analytics.pushTag({ event: 'flight_search_ui', interaction });
  }
}
