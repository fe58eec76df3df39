import type { Provider } from '@angular/core';
import type { AnalyticsTag } from '../app/platform/analytics/google-analytics-service';
import { GoogleAnalyticsService } from '../app/platform/analytics/google-analytics-service';

/** Replaces the analytics service with a list. */
export function recordEvents() {
  const sent: AnalyticsTag[] = [];
  const provider: Provider = { provide: GoogleAnalyticsService, useValue: { pushTag: (tag: AnalyticsTag) => sent.push(tag) } };
  /** The ecommerce events. Each must come right after an event that clears the one before. */
  const ecommerce = () =>
    sent.flatMap((tag, i) => {
      if (!tag.ecommerce) return [];
      expect(sent[i - 1]).toEqual({ ecommerce: null });
      return { event: tag.event, ...tag.ecommerce } as { event: string; items: Record<string, unknown>[]; [parameter: string]: unknown };
    });
  return { sent, provider, ecommerce };
}
