import type { Routes } from '@angular/router';
import { MobileModifyRoutes } from '../../core/navigation/routes';
import { lazily } from '../../platform/loading/lazily';
import { modifyFlowGuard } from '../../trips/modify/modify-flow-guard';
import { payingGuard } from '../guards/paying-guard';
import { TabsGuard } from '../guards/tabs-guard';
import { guardEachTrip, otherTripGuard, tripInHandGuard } from '../guards/trip-in-hand-guard';

/** Routes under "/tabs/my-trips/trip/modify", where travellers change a booked trip. */
export const modifyRoutes: Routes = [
  {
    path: '',
    canDeactivate: [TabsGuard],
    children: guardEachTrip([
      {
        path: '',
        canActivate: [otherTripGuard],
        canActivateChild: [modifyFlowGuard],
        children: [
          {
            path: 'seats',
            canDeactivate: [payingGuard],
            loadComponent: () => import('../../booking/seats/seats-page').then((file) => file.SeatsPage),
          },
          {
            path: 'bags',
            canDeactivate: [payingGuard],
            loadComponent: () => import('../../booking/bags/bags-page').then((file) => file.BagsPage),
          },
          {
            path: 'extras',
            canDeactivate: [payingGuard],
            loadComponent: () => import('../../booking/extras/extras-page').then((file) => file.ExtrasPage),
          },
          {
            path: 'assistance',
            canDeactivate: [payingGuard],
            loadComponent: () => import('../../trips/assistance/edit-assistance-ssrs-page').then((file) => file.EditAssistanceSsrsPage),
          },
        ],
      },
      {
        path: 'summary',
        canActivate: [tripInHandGuard],
        canDeactivate: [payingGuard],
        loadComponent: () => import('../../trips/modify/summary-page').then((file) => file.SummaryPage),
        data: { preload: [MobileModifyRoutes.Seats, MobileModifyRoutes.Bags, MobileModifyRoutes.Extras] },
      },
      {
        path: 'payment',
        canActivate: [tripInHandGuard],
        canDeactivate: [payingGuard],
        loadComponent: () => import('../../payment/page/payment-page').then((file) => file.PaymentPage),
        data: { preload: MobileModifyRoutes.Summary },
      },
      {
        path: 'success',
        // The change has been paid for, so a script that fails to load is tried again.
        loadComponent: () => lazily(() => import('../../trips/modify/my-trips-success-page')).then((file) => file.MyTripsSuccessPage),
        data: { preload: MobileModifyRoutes.Payment },
      },
    ]),
  },
];
