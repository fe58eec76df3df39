/*
 * Turns one environment object into a flat list of value providers, so that a service depends on a
 * token and not on the whole environment. Most values are handed over by reference, and only the
 * service URLs and the ancillary routes are put together here. The routes are constants of the
 * mobile app and don't depend on the environment. `contacts`, `production` and
 * `disableAppUpdateCheck` get no token here.
 */
import type { Provider } from '@angular/core';
import { MobileProfileRoutes, MobileBookingRoutes, MobileMyTripsRoutes, MobileOtherRoutes } from '../navigation/routes';
import {
  ANCILLARY_REDIRECT_ROUTES,
  BARCLAYS_CONFIG,
  BASE_AVAILABILITY_RESULTS_ROUTE,
  CmsConfig,
  CRASH_REPORTS_DSN,
  CUSTOMER_CONTACT_DB_CONFIG,
  DEEP_LINK_BACK_BUTTON_ROUTE,
  EMBEDDED_AUTH_HOME_ROUTE,
  FLIGHT_SEARCH_ROUTE,
  GladlyConfig,
  GROWTHBOOK_CONFIG,
  KVQ_CONFIG,
  MAP_TILES_URL,
  NEW_RELIC_CONFIG,
  PAYMENT_PARTNERS_CONFIG,
  PRIVACY_POLICY_URL,
  PROFILE_ROUTES,
  ROUTE_PREFIX,
  TC_BASE_PATH,
  VEXA_SERVICE_URLS,
  VIASAT_CONFIG,
} from './config-tokens';
import type { Environment } from './environment';

/** Binds each block of the environment, and each route that shared screens need, to its token. */
export function provideConfig(environment: Environment): Provider[] {
  // `KVQ_CONFIG` must stay this very object and not a copy: defaults written into it at run time
  // are then seen both through the token and through the environment.
  const { kvqConfig } = environment;
  // The URLs for `VEXA_SERVICE_URLS` are read once, when this function runs, so a later change to
  // `kvqConfig` doesn't reach them. The override keys are the service names. An override that the
  // environment leaves out is still present as a key, with the value `undefined`, so test the
  // value and not whether the key exists.
  return [
    { provide: KVQ_CONFIG, useValue: kvqConfig },
    {
      provide: VEXA_SERVICE_URLS,
      useValue: {
        vexaApiGatewayBaseUrl: kvqConfig.vexaApiGatewayBaseUrl,
        vexaPciApiGatewayBaseUrl: kvqConfig.vexaPciApiGatewayBaseUrl,
        vexaServiceUrlOverrides: {
          hotels: kvqConfig.vexaHotelServiceBaseUrlOverride,
          'hotels-payment': kvqConfig.vexaHotelPciServiceBaseUrlOverride,
        },
      },
    },
    { provide: CUSTOMER_CONTACT_DB_CONFIG, useValue: environment.customerContactDbConfig },
    { provide: VIASAT_CONFIG, useValue: environment.viasatConfig },
    { provide: BARCLAYS_CONFIG, useValue: environment.barclaysConfig },
    { provide: NEW_RELIC_CONFIG, useValue: environment.newRelicConfig },
    { provide: CRASH_REPORTS_DSN, useValue: environment.crashReportsDsn },
    { provide: PAYMENT_PARTNERS_CONFIG, useValue: environment.paymentPartnersConfig },
    { provide: GROWTHBOOK_CONFIG, useValue: environment.growthBookConfig },
    { provide: PRIVACY_POLICY_URL, useValue: environment.privacyPolicyUrl },
    { provide: MAP_TILES_URL, useValue: environment.mapTilesUrl },
    { provide: GladlyConfig, useValue: environment.gladlyConfig },
    { provide: CmsConfig, useValue: environment.cmsConfig },
    { provide: TC_BASE_PATH, useValue: environment.travelCommerceConfig.baseUrl },
    { provide: ROUTE_PREFIX, useValue: '/tabs' },
    { provide: PROFILE_ROUTES, useValue: MobileProfileRoutes },
    { provide: FLIGHT_SEARCH_ROUTE, useValue: MobileBookingRoutes.Base },
    { provide: EMBEDDED_AUTH_HOME_ROUTE, useValue: MobileOtherRoutes.Home },
    { provide: BASE_AVAILABILITY_RESULTS_ROUTE, useValue: MobileBookingRoutes.Outbound },
    { provide: DEEP_LINK_BACK_BUTTON_ROUTE, useValue: MobileBookingRoutes.Outbound },
    {
      provide: ANCILLARY_REDIRECT_ROUTES,
      useValue: { myTripsBase: MobileMyTripsRoutes.Base, myTripsBooking: MobileMyTripsRoutes.Booking },
    },
  ];
}
