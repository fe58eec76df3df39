import type { Routes } from '@angular/router';
import { AuthGuard } from '../guards/auth-guard';
import { OfflineGuard } from '../guards/offline-guard';
import { TabsGuard } from '../guards/tabs-guard';

const plainPage = () => import('../tabs/plain-page').then((file) => file.PlainPage);

/** What stands under "/tabs". Where a guard refuses, those after it have no say. */
export const tabRoutes: Routes = [
  { path: 'home', canActivate: [TabsGuard, OfflineGuard], loadComponent: plainPage, data: { name: 'Home' } },
  {
    path: 'my-trips',
    canActivate: [TabsGuard, OfflineGuard],
    loadChildren: () => import('./my-trips-routes').then((file) => file.myTripsRoutes),
  },
  { path: 'my-trips-offline', loadChildren: () => import('./my-trips-routes').then((file) => file.myTripsOfflineRoutes) },
  {
    path: 'booking',
    canActivate: [TabsGuard, OfflineGuard],
    loadChildren: () => import('./booking-tab-routes').then((file) => file.bookingTabRoutes),
    data: { preload: true },
  },
  {
    path: 'profile',
    canActivate: [AuthGuard, TabsGuard, OfflineGuard],
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'account-menu' },
      { path: 'account-menu', loadComponent: plainPage, data: { name: 'Account' } },
    ],
  },
  {
    path: 'flight-status',
    canActivate: [TabsGuard, OfflineGuard],
    loadChildren: () => import('./flight-status-routes').then((file) => file.flightStatusRoutes),
  },
  { path: 'offline', loadComponent: () => import('../offline/offline-page').then((file) => file.OfflinePage), data: { preload: true } },
  { path: 'more', loadComponent: () => import('../menu/menu-page').then((file) => file.MenuPage), data: { preload: true } },
];
