import type { Route, Routes } from '@angular/router';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { WifiTrip } from '../../onboard/access/wifi-trip';
import { lazily } from '../../platform/loading/lazily';
import { WifiBooking } from '../../ui/header/wifi-booking';
import { OnboardProgressGuard } from '../guards/onboard-progress-guard';
import { payingGuard } from '../guards/paying-guard';
import { FOR_SAVED_PASSES } from './preload-marked';

const onBoard = (route: Route): Route => ({ ...route, canActivate: [OnboardProgressGuard] });

const pages: Routes = [
  onBoard({
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('../../onboard/start-page/wifi-landing-page').then((file) => file.WifiLandingPage),
    data: { preload: FOR_SAVED_PASSES },
  }),
  onBoard({
    path: 'search',
    loadComponent: () => import('../../onboard/search/wifi-search-page').then((file) => file.WifiSearchPage),
    data: { preload: [FOR_SAVED_PASSES, MobileOnboardExperienceRoutes.Base] },
  }),
  onBoard({
    path: 'payment',
    canDeactivate: [payingGuard],
    loadComponent: () => import('../../onboard/payment/onboard-payment-page').then((file) => file.OnboardPaymentPage),
    data: { preload: [FOR_SAVED_PASSES, MobileOnboardExperienceRoutes.Base] },
  }),
  onBoard({
    path: 'success',
    // The wifi has been paid for, so a script that fails to load is tried again.
    loadComponent: () => lazily(() => import('../../onboard/success/wifi-success-page')).then((file) => file.WifiSuccessPage),
    data: { preload: [FOR_SAVED_PASSES, MobileOnboardExperienceRoutes.Payment] },
  }),
  onBoard({
    path: 'flight-map',
    loadComponent: () => import('../../onboard/flight-map/flight-map-page').then((file) => file.FlightMapPage),
  }),
  // Travellers may also read the menu at home.
  {
    path: 'onboard-menu',
    loadComponent: () => import('../../onboard/menu/onboard-menu-page').then((file) => file.OnboardMenuComponent),
    data: { preload: FOR_SAVED_PASSES },
  },
];

/** Routes under "/tabs/onboard-experience". Only the headers of these pages show the trip that the wifi is for. */
export const onboardRoutes: Routes = [{ path: '', providers: [{ provide: WifiBooking, useExisting: WifiTrip }], children: pages }];
