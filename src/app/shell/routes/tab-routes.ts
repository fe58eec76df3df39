import type { Routes } from '@angular/router';
import { AuthGuard } from '../guards/auth-guard';

const plainPage = () => import('../tabs/plain-page').then((file) => file.PlainPage);

/** What stands under "/tabs". */
export const tabRoutes: Routes = [
  { path: 'home', loadComponent: plainPage, data: { name: 'Home' } },
  { path: 'booking', loadComponent: plainPage, data: { name: 'Book' } },
  { path: 'my-trips', loadComponent: plainPage, data: { name: 'My Trips' } },
  { path: 'profile', canActivate: [AuthGuard], loadComponent: plainPage, data: { name: 'Account' } },
  { path: 'more', loadComponent: plainPage, data: { name: 'More' } },
  { path: 'offline', loadComponent: () => import('../offline/offline-page').then((file) => file.OfflinePage), data: { preload: true } },
];
