import type { Routes } from '@angular/router';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { AuthGuard } from '../guards/auth-guard';
import { OfflineGuard } from '../guards/offline-guard';
import { TabsGuard } from '../guards/tabs-guard';
import { guardEachTrip, tripInHandGuard } from '../guards/trip-in-hand-guard';
import { FOR_SAVED_PASSES } from './preload-marked';

const tripPage = () => import('../../trips/trip-page/manage-trip-page').then((file) => file.ManageTripPage);
const tripsPage = () => import('../../trips/list/my-trips-page').then((file) => file.MyTripsPage);

/**
 * Routes under "/tabs/my-trips". The named paths come first, because anything else under "trip" is the code of a trip. The pages that have a
 * saved copy are guarded one by one, because the guard above them doesn't run for a traveller who comes from another page in here, such as
 * a confirmation. The confirmations themselves also open offline.
 */
export const myTripsRoutes: Routes = [
  { path: '', pathMatch: 'full', canActivate: [OfflineGuard], loadComponent: tripsPage },
  { path: 'trip/modify', loadChildren: () => import('./modify-routes').then((file) => file.modifyRoutes) },
  { path: 'trip/cancel', loadChildren: () => import('./cancel-routes').then((file) => file.cancelRoutes) },
  {
    path: 'trip/adjust-journey',
    canActivate: [AuthGuard],
    canDeactivate: [TabsGuard],
    loadChildren: () => import('./adjust-journey-routes').then((file) => file.adjustJourneyRoutes),
  },
  {
    path: 'trip/reimburse',
    canActivate: [AuthGuard],
    canDeactivate: [TabsGuard],
    loadChildren: () => import('./reimburse-routes').then((file) => file.reimburseRoutes),
  },
  {
    path: 'trip/acknowledge-changes',
    canActivate: [AuthGuard],
    canDeactivate: [TabsGuard],
    loadChildren: () => import('./acknowledge-changes-routes').then((file) => file.acknowledgeChangesRoutes),
  },
  {
    path: 'trip',
    canMatch: [(_route, [, page]) => !!page?.path.startsWith('bid-')],
    canDeactivate: [TabsGuard],
    loadChildren: () => import('./bid-routes').then((file) => file.tripBidRoutes),
  },
  {
    path: 'trip/international-hub',
    canDeactivate: [TabsGuard],
    children: guardEachTrip([
      {
        path: '',
        canActivate: [tripInHandGuard],
        loadChildren: () => import('./international-hub-routes').then((file) => file.internationalHubRoutes),
      },
    ]),
  },
  {
    path: 'trip/:recordLocator',
    canActivate: [OfflineGuard],
    loadComponent: tripPage,
    data: { preload: MobileMyTripsRoutes.Base },
  },
  { path: 'trip/:recordLocator/:journeyKey', canActivate: [OfflineGuard], loadComponent: tripPage },
  { path: '**', redirectTo: MobileMyTripsRoutes.Base },
];

/** Routes under "/tabs/my-trips-offline", for the copies on the device. */
export const myTripsOfflineRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: tripsPage,
    data: { isOffline: true, preload: [FOR_SAVED_PASSES, MobileMyTripsRoutes.Base] },
  },
  { path: 'trip/:recordLocator', loadComponent: tripPage, data: { isOffline: true, preload: FOR_SAVED_PASSES } },
  { path: 'trip/:recordLocator/:journeyKey', loadComponent: tripPage, data: { isOffline: true } },
];
