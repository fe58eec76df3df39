import type { Routes } from '@angular/router';
import { tabRoutes } from './tab-routes';

/** The app's first level: everything but sign-in stands under the tabs. */
export const rootRoutes: Routes = [
  { path: 'tabs', loadComponent: () => import('../tabs/tabs-page').then((file) => file.TabsPage), children: tabRoutes },
  { path: '**', redirectTo: '/tabs/home' },
];
