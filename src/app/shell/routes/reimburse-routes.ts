import type { Routes } from '@angular/router';
import { MobileReimburseRoutes } from '../../core/navigation/routes';
import { lazily } from '../../platform/loading/lazily';
import { reimburseGuard } from '../../trips/reimburse/reimburse-guard';
import { reimburseSummaryLeaveGuard } from '../../trips/reimburse/reimburse-summary-leave-guard';
import { guardEachTrip } from '../guards/trip-in-hand-guard';

/** Routes under "/tabs/my-trips/trip/reimburse", where travellers return changed flights for a refund. */
export const reimburseRoutes: Routes = guardEachTrip([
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
        canDeactivate: [reimburseSummaryLeaveGuard],
        loadComponent: () => import('../../trips/reimburse/reimburse-summary-page').then((file) => file.ReimburseSummaryPage),
      },
      {
        path: 'success',
        // The flights have been returned, so a script that fails to load is tried again.
        loadComponent: () => lazily(() => import('../../trips/reimburse/reimburse-success-page')).then((file) => file.ReimburseSuccessPage),
        data: { preload: MobileReimburseRoutes.NewFlights },
      },
    ],
  },
]);
