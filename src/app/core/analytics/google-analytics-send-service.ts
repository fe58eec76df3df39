import { inject, Injectable } from '@angular/core';
import type { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';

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
}
