import { InjectionToken } from '@angular/core';

/** Receives reports from controls about what the traveller pressed and saw. */
export interface AnalyticsService {
  sendClickEvent(text: string, detail: string): void;
  sendModalViewEvent(modalId: string): void;
}

/** Lets controls report without depending on the events that features send. */
export const AnalyticsService = new InjectionToken<AnalyticsService>('AnalyticsService');
