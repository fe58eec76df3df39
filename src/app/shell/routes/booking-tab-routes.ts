import type { Routes } from '@angular/router';
import { TabsGuard } from '../guards/tabs-guard';

const availabilityPage = () => import('../../booking/results/availability-page/availability-page').then((file) => file.AvailabilityPage);

/** What stands under "/tabs/booking". */
export const bookingTabRoutes: Routes = [
  { path: '', pathMatch: 'full', loadComponent: () => import('../../booking/search/search-page').then((file) => file.SearchPage) },
  // The purchase path. Going on within it asks nothing; leaving it with a booking in hand does.
  {
    path: '',
    canDeactivate: [TabsGuard],
    children: [
      { path: 'availability/outbound', loadComponent: availabilityPage },
      { path: 'availability/return', loadComponent: availabilityPage },
    ],
  },
];
