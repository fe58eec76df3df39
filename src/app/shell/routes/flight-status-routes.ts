import type { Routes } from '@angular/router';
import { MobileFlightStatusRoutes } from '../../core/navigation/routes';

/** Routes under "/tabs/flight-status". */
export const flightStatusRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('../../flight-status/search/flight-status-search-page').then((file) => file.FlightStatusSearchPage),
  },
  {
    path: 'details',
    loadComponent: () => import('../../flight-status/details/flight-status-details-page').then((file) => file.FlightStatusDetailsPage),
    data: { preload: MobileFlightStatusRoutes.Base },
  },
];
