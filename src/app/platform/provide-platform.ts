import type { Provider } from '@angular/core';
import { GoogleAnalyticsSendService } from '../core/analytics/google-analytics-send-service';
import { AnalyticsService } from './analytics/analytics-service';
import { GoogleAnalyticsService } from './analytics/google-analytics-service';
import { MobileGoogleAnalyticsService } from './analytics/mobile-google-analytics-service';
import { BrowserService } from './browser/browser-service';
import { InAppBrowserService } from './browser/in-app-browser-service';
import { DeviceLocationService } from './device/device-location-service';
import { LocationService } from './device/location-service';
import { MobilePlatformService } from './device/mobile-platform-service';
import { PlatformService } from './device/platform-service';

/** Registers the phone's implementation of each platform service that features inject. */
export const providePlatform = (): Provider[] => [
  { provide: PlatformService, useClass: MobilePlatformService },
  { provide: BrowserService, useClass: InAppBrowserService },
  { provide: LocationService, useClass: DeviceLocationService },
  { provide: GoogleAnalyticsService, useClass: MobileGoogleAnalyticsService },
  { provide: AnalyticsService, useExisting: GoogleAnalyticsSendService },
];
