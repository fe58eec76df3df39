import type { Route, Routes } from '@angular/router';
import { lazily } from '../../platform/loading/lazily';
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
  onBoard({
    path: 'success',
    // The wifi is paid: a lost script must not hide that.
    loadComponent: () => lazily(() => import('../../onboard/success/wifi-success-page')).then((file) => file.WifiSuccessPage),
  }),
];
