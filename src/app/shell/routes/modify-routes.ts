import type { Routes } from '@angular/router';
import { payingGuard } from '../guards/paying-guard';
import { TabsGuard } from '../guards/tabs-guard';
import { tripInHandGuard } from '../guards/trip-in-hand-guard';

/** What stands under "/tabs/my-trips/trip/modify": the pages on which a booked trip is changed. */
export const modifyRoutes: Routes = [
  {
    path: '',
    canDeactivate: [TabsGuard],
    canActivateChild: [tripInHandGuard],
    children: [
      { path: 'seats', loadComponent: () => import('../../booking/seats/seats-page').then((file) => file.SeatsPage) },
      { path: 'bags', loadComponent: () => import('../../booking/bags/bags-page').then((file) => file.BagsPage) },
      { path: 'extras', loadComponent: () => import('../../booking/extras/extras-page').then((file) => file.ExtrasPage) },
      {
        path: 'assistance',
        loadComponent: () => import('../../trips/assistance/edit-assistance-ssrs-page').then((file) => file.EditAssistanceSsrsPage),
      },
      {
        path: 'payment',
        canDeactivate: [payingGuard],
        loadComponent: () => import('../../payment/page/payment-page').then((file) => file.PaymentPage),
      },
      // The end of the road for now.
      { path: 'success', loadComponent: () => import('../../booking/success/success-page').then((file) => file.SuccessPage) },
    ],
  },
];
