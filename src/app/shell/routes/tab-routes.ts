import type { Routes } from '@angular/router';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { AuthGuard } from '../guards/auth-guard';
import { OfflineGuard } from '../guards/offline-guard';
import { PageLeaveGuard } from '../guards/page-leave-guard';
import { TabsGuard } from '../guards/tabs-guard';
import { FOR_SAVED_PASSES } from './preload-marked';

/** Routes under "/tabs". The first guard that refuses decides. */
export const tabRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'home' },
  {
    path: 'home',
    canActivate: [TabsGuard, OfflineGuard],
    loadComponent: () => import('../../home/home-page').then((file) => file.HomePage),
  },
  {
    path: 'my-trips',
    canActivate: [TabsGuard, OfflineGuard],
    loadChildren: () => import('./my-trips-routes').then((file) => file.myTripsRoutes),
  },
  {
    path: 'my-trips-offline',
    loadChildren: () => import('./my-trips-routes').then((file) => file.myTripsOfflineRoutes),
    data: { preload: [FOR_SAVED_PASSES, MobileMyTripsRoutes.Base] },
  },
  {
    path: 'booking',
    canActivate: [TabsGuard, OfflineGuard],
    loadChildren: () => import('./booking-tab-routes').then((file) => file.bookingTabRoutes),
    data: { preload: true },
  },
  {
    path: 'profile',
    canActivate: [AuthGuard, TabsGuard, OfflineGuard],
    loadChildren: () => import('./profile-routes').then((file) => file.profileRoutes),
  },
  {
    path: 'check-in',
    canActivate: [TabsGuard],
    loadChildren: () => import('./check-in-routes').then((file) => file.checkInRoutes),
    data: { preload: FOR_SAVED_PASSES },
  },
  { path: 'loyalty', redirectTo: 'profile/loyalty' },
  {
    path: 'select-benefits',
    canActivate: [AuthGuard, TabsGuard, OfflineGuard],
    canDeactivate: [PageLeaveGuard],
    loadComponent: () => import('../../loyalty/select-benefits/page/select-benefits-page').then((file) => file.SelectBenefitsPage),
  },
  {
    path: 'flight-status',
    canActivate: [TabsGuard, OfflineGuard],
    loadChildren: () => import('./flight-status-routes').then((file) => file.flightStatusRoutes),
  },
  {
    path: 'onboard-experience',
    loadChildren: () => import('./onboard-routes').then((file) => file.onboardRoutes),
    data: { preload: FOR_SAVED_PASSES },
  },
  {
    path: 'wifi-info',
    loadComponent: () => import('../../onboard/wifi-info/wifi-info-page').then((file) => file.WifiInfoPage),
    data: { preload: FOR_SAVED_PASSES },
  },
  { path: 'offline', loadComponent: () => import('../offline/offline-page').then((file) => file.OfflinePage), data: { preload: true } },
  { path: 'ai-faq', loadComponent: () => import('../../help/page/ai-faq-page').then((file) => file.AiFaqPage) },
  {
    path: 'unauthenticated-live-chat',
    loadComponent: () => import('../../help/chat/unauthenticated-live-chat-page').then((file) => file.UnauthenticatedLiveChatPage),
  },
  { path: 'more', loadComponent: () => import('../../help/more/more-page').then((file) => file.MorePage), data: { preload: true } },
];
