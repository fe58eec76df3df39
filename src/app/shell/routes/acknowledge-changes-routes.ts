import type { Routes } from '@angular/router';
import { MobileAcknowledgeChangesRoutes } from '../../core/navigation/routes';
import { lazily } from '../../platform/loading/lazily';
import { payingGuard } from '../guards/paying-guard';
import { tripInHandGuard } from '../guards/trip-in-hand-guard';

/** What stands under "/tabs/my-trips/trip/acknowledge-changes": new times are accepted, and a rental car goes that doesn't fit them. */
export const acknowledgeChangesRoutes: Routes = [
  {
    path: '',
    canActivateChild: [tripInHandGuard],
    children: [
      { path: 'extras', loadComponent: () => import('../../booking/extras/extras-page').then((file) => file.ExtrasPage) },
      {
        path: 'summary',
        loadComponent: () =>
          import('../../trips/changed-flight/acknowledge-summary-page').then((file) => file.AcknowledgeChangeSummaryPage),
      },
      {
        path: 'payment',
        canDeactivate: [payingGuard],
        loadComponent: () => import('../../payment/page/payment-page').then((file) => file.PaymentPage),
      },
    ],
  },
  {
    path: 'success',
    // The change is paid: a lost script must not hide that.
    loadComponent: () => lazily(() => import('../../trips/modify/my-trips-success-page')).then((file) => file.MyTripsSuccessPage),
    data: { preload: MobileAcknowledgeChangesRoutes.Payment },
  },
];
