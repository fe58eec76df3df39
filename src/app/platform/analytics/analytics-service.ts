import { InjectionToken } from '@angular/core';

/** Where controls report what the traveller pressed and saw. */
export interface AnalyticsService {
  sendClickEvent(text: string, detail: string): void;
  sendModalViewEvent(modalId: string): void;
}

/** Lets the controls report without knowing the events that features send. */
export const AnalyticsService = new InjectionToken<AnalyticsService>('AnalyticsService');
