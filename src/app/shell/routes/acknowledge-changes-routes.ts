import type { Routes } from '@angular/router';
import { MobileAcknowledgeChangesRoutes } from '../../core/navigation/routes';
import { lazily } from '../../platform/loading/lazily';
import { payingGuard } from '../guards/paying-guard';
import { tripInHandGuard } from '../guards/trip-in-hand-guard';

/** Routes under "/tabs/my-trips/trip/acknowledge-changes", where travellers accept new times and replace a rental car that doesn't fit. */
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
    // The change has been paid for, so a script that fails to load is tried again.
    loadComponent: () => lazily(() => import('../../trips/modify/my-trips-success-page')).then((file) => file.MyTripsSuccessPage),
    data: { preload: MobileAcknowledgeChangesRoutes.Payment },
  },
];
