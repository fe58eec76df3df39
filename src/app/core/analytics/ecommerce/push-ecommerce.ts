import type { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';

/** Sends an event about goods. What the last one told of them is cleared first, or it would be mixed in. */
export function pushEcommerce(analytics: GoogleAnalyticsService, event: string, ecommerce: object, fields: object = {}) {
  analytics.pushTag({ ecommerce: null });
  analytics.pushTag({ event, ...fields, ecommerce: { ...ecommerce } });
}
