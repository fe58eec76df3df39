import { provideHttpClient, withInterceptors } from '@angular/common/http';
import type { ApplicationConfig } from '@angular/core';
import { provideBrowserGlobalErrorListeners } from '@angular/core';
import {
  provideRouter,
  RouteReuseStrategy,
  UrlHandlingStrategy,
  withComponentInputBinding,
  withNavigationErrorHandler,
  withPreloading,
  withRouterConfig,
} from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { environment } from '../../environments/environment';
import { CameraPassportScanService } from '../check-in/passport-scanner/camera-passport-scan-service';
import { PassportScanService } from '../check-in/passport-scanner/passport-scan-service';
import { SelectedExtras } from '../core/analytics/ecommerce/selected-extras';
import { AfterChange } from '../core/booking/after-change';
import { provideStoredBooking } from '../core/booking/provide-stored-booking';
import { provideConfig } from '../core/config/provide-config';
import { interceptors } from '../core/identity/interceptors';
import { provideIdentity } from '../core/identity/provide-identity';
import { LateNextTripService } from '../flight-status/next-trip/late-next-trip-service';
import { NextTripService } from '../flight-status/next-trip/next-trip-service';
import { GladlyService } from '../help/chat/gladly-service';
import { OnboardAircraftNetwork } from '../onboard/portal/onboard-aircraft-network';
import { LiveChat } from '../platform/chat/live-chat';
import { provideErrors } from '../platform/errors/provide-errors';
import { provideFlags } from '../platform/flags/provide-flags';
import { AircraftNetwork } from '../platform/network/aircraft-network';
import { providePlatform } from '../platform/provide-platform';
import { ChosenExtras } from '../travel-commerce/chosen-extras';
import { AfterTripChange } from '../trips/finished-change/after-trip-change';
import { provideOverlays } from '../ui/modal/provide-overlays';
import { provideToasts } from '../widgets/toasts/provide-toasts';
import { provideImages } from './images/cms-image-loader';
import { providePhoneKit } from './phone-kit';
import { PreloadMarked } from './routes/preload-marked';
import { PrivateAddresses } from './routes/private-addresses';
import { rootRoutes } from './routes/root-routes';
import { showOfflinePage } from './routes/show-offline-page';

/** All providers of the app, in one list. */
export const providers: ApplicationConfig['providers'] = [
  provideBrowserGlobalErrorListeners(),
  providePhoneKit(),
  { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
  provideRouter(
    rootRoutes,
    withComponentInputBinding(),
    withPreloading(PreloadMarked),
    withNavigationErrorHandler(showOfflinePage),
    // The handler deals with pages that can't be opened. The caller only gets `false`, as when a guard refuses.
    withRouterConfig({ canceledNavigationResolution: 'computed', resolveNavigationPromiseOnError: true }),
  ),
  { provide: UrlHandlingStrategy, useExisting: PrivateAddresses },
  provideConfig(environment),
  provideHttpClient(withInterceptors(interceptors)),
  provideErrors(),
  provideIdentity(),
  provideStoredBooking(),
  { provide: AfterChange, useExisting: AfterTripChange },
  { provide: SelectedExtras, useExisting: ChosenExtras },
  { provide: NextTripService, useExisting: LateNextTripService },
  providePlatform(),
  { provide: AircraftNetwork, useExisting: OnboardAircraftNetwork },
  { provide: LiveChat, useExisting: GladlyService },
  { provide: PassportScanService, useClass: CameraPassportScanService },
  provideOverlays(),
  provideFlags(),
  provideToasts(),
  provideImages(),
];
