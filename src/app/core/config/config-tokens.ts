import { InjectionToken } from '@angular/core';
import type { MobileProfileRoutes } from '../navigation/routes';
import type {
  BarclaysConfig,
  CmsSettings,
  Environment,
  GladlySettings,
  KvqConfig,
  PaymentPartnersConfig,
  ViasatConfig,
} from './environment';

// One token for each block of the environment: a service injects only the block that it reads.
export const KVQ_CONFIG = new InjectionToken<KvqConfig>('KVQ_CONFIG');
export const CUSTOMER_CONTACT_DB_CONFIG = new InjectionToken<Environment['customerContactDbConfig']>('CUSTOMER_CONTACT_DB_CONFIG');
export const VIASAT_CONFIG = new InjectionToken<ViasatConfig>('VIASAT_CONFIG');
export const BARCLAYS_CONFIG = new InjectionToken<BarclaysConfig>('BARCLAYS_CONFIG');
export const NEW_RELIC_CONFIG = new InjectionToken<Environment['newRelicConfig']>('NEW_RELIC_CONFIG');
export const CRASH_REPORTS_DSN = new InjectionToken<string>('CRASH_REPORTS_DSN');
export const PAYMENT_PARTNERS_CONFIG = new InjectionToken<PaymentPartnersConfig>('PAYMENT_PARTNERS_CONFIG');
export const GROWTHBOOK_CONFIG = new InjectionToken<Environment['growthBookConfig']>('GROWTHBOOK_CONFIG');
export const PRIVACY_POLICY_URL = new InjectionToken<string>('PRIVACY_POLICY_URL');
export const MAP_TILES_URL = new InjectionToken<string>('MAP_TILES_URL');
export const GladlyConfig = new InjectionToken<GladlySettings>('GladlyConfig');
export const CmsConfig = new InjectionToken<CmsSettings>('CmsConfig');
export const TC_BASE_PATH = new InjectionToken<string>('TC_BASE_PATH');

export interface VexaServiceUrls {
  vexaApiGatewayBaseUrl: string;
  vexaPciApiGatewayBaseUrl: string;
  /** Full URLs that replace the computed ones, by service name. */
  vexaServiceUrlOverrides?: Partial<Record<string, string>>;
}
export const VEXA_SERVICE_URLS = new InjectionToken<VexaServiceUrls>('VEXA_SERVICE_URLS');

// Where shared screens send the traveller.
/** Goes in front of the paths that have no prefix. */
export const ROUTE_PREFIX = new InjectionToken<string>('ROUTE_PREFIX');
export const PROFILE_ROUTES = new InjectionToken<typeof MobileProfileRoutes>('PROFILE_ROUTES');
export const FLIGHT_SEARCH_ROUTE = new InjectionToken<string>('FLIGHT_SEARCH_ROUTE');
export const EMBEDDED_AUTH_HOME_ROUTE = new InjectionToken<string>('EMBEDDED_AUTH_HOME_ROUTE');
/** The URL to which the identity provider returns on a phone; by default the web view's own. */
export const EMBEDDED_AUTH_MOBILE_REENTRY_URL = new InjectionToken<string>('EMBEDDED_AUTH_MOBILE_REENTRY_URL');
export const ACKNOWLEDGE_CHANGE_ROUTE = new InjectionToken<string>('ACKNOWLEDGE_CHANGE_ROUTE');
export const BASE_AVAILABILITY_RESULTS_ROUTE = new InjectionToken<string>('BASE_AVAILABILITY_RESULTS_ROUTE');
export const ANCILLARY_REDIRECT_ROUTES = new InjectionToken<{ myTripsBase: string; myTripsBooking: string }>('ANCILLARY_REDIRECT_ROUTES');
export const DEEP_LINK_BACK_BUTTON_ROUTE = new InjectionToken<string>('DEEP_LINK_BACK_BUTTON_ROUTE');
export const POST_BUNDLE_UPGRADE_ROUTE = new InjectionToken<string>('POST_BUNDLE_UPGRADE_ROUTE');
export const EDIT_BOOKING_CONFIG = new InjectionToken<{ balanceDueRoute: string; myTripsBookingRoute: string }>('EDIT_BOOKING_CONFIG');
