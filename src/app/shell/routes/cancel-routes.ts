import type { Route, Routes } from '@angular/router';
import { lazily } from '../../platform/loading/lazily';
import { cancelSummaryLeaveGuard } from '../../trips/cancel/cancel-summary-leave-guard';
import { TabsGuard } from '../guards/tabs-guard';
import { tripInHandGuard } from '../guards/trip-in-hand-guard';

/** Routes for a trip by its code, and for one of its flights. */
const ofTrip = (page: string, route: Route): Routes => [
  { ...route, path: `${page}/:recordLocator` },
  { ...route, path: `${page}/:recordLocator/:journeyKey` },
];

/** Routes under "/tabs/my-trips/trip/cancel". */
export const cancelRoutes: Routes = [
  {
    path: '',
    canDeactivate: [TabsGuard],
    children: [
      ...ofTrip('select-flights', {
        canActivate: [tripInHandGuard],
        loadComponent: () => import('../../trips/cancel/cancel-flight-select-page').then((file) => file.CancelFlightSelectPage),
      }),
      ...ofTrip('new-flights', {
        canActivate: [tripInHandGuard],
        canDeactivate: [cancelSummaryLeaveGuard],
        loadComponent: () => import('../../trips/cancel/cancel-summary-page').then((file) => file.CancelSummaryPage),
      }),
      ...ofTrip('success', {
        // The flights have been cancelled, so a script that fails to load is tried again.
        loadComponent: () => lazily(() => import('../../trips/cancel/cancel-success-page')).then((file) => file.CancelSuccessPage),
      }),
    ],
  },
];
