import type { Routes } from '@angular/router';
import { AuthGuard } from '../guards/auth-guard';
import { OfflineGuard } from '../guards/offline-guard';
import { TabsGuard } from '../guards/tabs-guard';

const plainPage = () => import('../tabs/plain-page').then((file) => file.PlainPage);

/** What stands under "/tabs". Where a guard refuses, those after it have no say. */
export const tabRoutes: Routes = [
  { path: 'home', canActivate: [TabsGuard, OfflineGuard], loadComponent: plainPage, data: { name: 'Home' } },
  {
    path: 'my-trips/trip/modify',
    canActivate: [TabsGuard, OfflineGuard],
    loadChildren: () => import('./modify-routes').then((file) => file.modifyRoutes),
  },
  { path: 'my-trips', canActivate: [TabsGuard, OfflineGuard], loadComponent: plainPage, data: { name: 'My Trips' } },
  { path: 'my-trips-offline', loadComponent: plainPage, data: { name: 'My Trips' } },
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
  { path: 'offline', loadComponent: () => import('../offline/offline-page').then((file) => file.OfflinePage), data: { preload: true } },
  { path: 'ai-faq', loadComponent: () => import('../../help/page/ai-faq-page').then((file) => file.AiFaqPage) },
  {
    path: 'unauthenticated-live-chat',
    loadComponent: () => import('../../help/chat/unauthenticated-live-chat-page').then((file) => file.UnauthenticatedLiveChatPage),
  },
  { path: 'more', loadComponent: () => import('../../help/more/more-page').then((file) => file.MorePage), data: { preload: true } },
];
