import type { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';

/** Sends an ecommerce event. It first clears the data of the last one, which would otherwise be mixed in. */
export function pushEcommerce(analytics: GoogleAnalyticsService, event: string, ecommerce: object, fields: object = {}) {
  analytics.pushTag({ ecommerce: null });
  analytics.pushTag({ event, ...fields, ecommerce: { ...ecommerce } });
}
