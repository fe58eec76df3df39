import type { Route, Routes } from '@angular/router';
import { OnboardProgressGuard } from '../guards/onboard-progress-guard';
import { payingGuard } from '../guards/paying-guard';

const onBoard = (route: Route): Route => ({ ...route, canActivate: [OnboardProgressGuard] });

/** What stands under "/tabs/onboard-experience". */
export const onboardRoutes: Routes = [
  onBoard({
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('../../onboard/start-page/wifi-landing-page').then((file) => file.WifiLandingPage),
  }),
  onBoard({ path: 'search', loadComponent: () => import('../../onboard/search/wifi-search-page').then((file) => file.WifiSearchPage) }),
  onBoard({
    path: 'payment',
    canDeactivate: [payingGuard],
    loadComponent: () => import('../../onboard/payment/onboard-payment-page').then((file) => file.OnboardPaymentPage),
  }),
];
