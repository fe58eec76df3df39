import type { Routes } from '@angular/router';
import { environment } from '../../../environments/environment';
import { tabRoutes } from './tab-routes';

/** The app's first level: everything but sign-in stands under the tabs. */
export const rootRoutes: Routes = [
  { path: 'tabs', loadComponent: () => import('../tabs/tabs-page').then((file) => file.TabsPage), children: tabRoutes },
  ...(environment.production ? [] : [{ path: 'kit', loadComponent: () => import('../kit/kit-page').then((file) => file.KitPage) }]),
  { path: '**', redirectTo: '/tabs/home' },
];
