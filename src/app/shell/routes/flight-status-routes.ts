import type { Routes } from '@angular/router';

/** What stands under "/tabs/flight-status". */
export const flightStatusRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('../../flight-status/search/flight-status-search-page').then((file) => file.FlightStatusSearchPage),
  },
];
