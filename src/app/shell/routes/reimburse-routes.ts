import type { Routes } from '@angular/router';
import { MobileReimburseRoutes } from '../../core/navigation/routes';
import { lazily } from '../../platform/loading/lazily';
import { reimburseGuard } from '../../trips/reimburse/reimburse-guard';

/** What stands under "/tabs/my-trips/trip/reimburse": the pages on which changed flights are given back. */
export const reimburseRoutes: Routes = [
  {
    path: '',
    canActivateChild: [reimburseGuard],
    children: [
      {
        path: 'select-flights',
        loadComponent: () => import('../../trips/reimburse/reimburse-flight-select-page').then((file) => file.ReimburseFlightSelectPage),
      },
      {
        path: 'new-flights',
        loadComponent: () => import('../../trips/reimburse/reimburse-summary-page').then((file) => file.ReimburseSummaryPage),
      },
      {
        path: 'success',
        // The airline has the flights back: a lost script must not hide that.
        loadComponent: () => lazily(() => import('../../trips/reimburse/reimburse-success-page')).then((file) => file.ReimburseSuccessPage),
        data: { preload: MobileReimburseRoutes.NewFlights },
      },
    ],
  },
];
