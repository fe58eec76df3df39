import type { Routes } from '@angular/router';
import { OtaGuard } from '../../booking/search/travel-agency/ota-guard';
import { boardingPassesLeaveGuard } from '../../check-in/boarding-passes/boarding-passes-leave-guard';
import { MobileCheckInRoutes } from '../../core/navigation/routes';
import { lazily } from '../../platform/loading/lazily';
import { checkInGuestInfoLeaveGuard } from '../../trips/bid/check-in-guest-info-leave-guard';
import { overcapacityEntranceGuard } from '../../trips/bid/overcapacity-entrance-guard';
import { payingGuard } from '../guards/paying-guard';
import { TabsGuard } from '../guards/tabs-guard';
import { tripInHandGuard } from '../guards/trip-in-hand-guard';
import { FOR_SAVED_PASSES } from './preload-marked';

const boardingPassesPage = () =>
  lazily(() => import('../../check-in/boarding-passes/boarding-passes-page')).then((file) => file.BoardingPassesPage);

const FOR_PASSES = [FOR_SAVED_PASSES, MobileCheckInRoutes.Seats, MobileCheckInRoutes.Bags, MobileCheckInRoutes.Payment];

/** Routes under "/tabs/check-in". */
export const checkInRoutes: Routes = [
  { path: 'search', loadComponent: () => import('../../check-in/search/check-in-search-page').then((file) => file.CheckInSearchPage) },
  {
    path: '',
    canDeactivate: [TabsGuard],
    children: [
      { path: '', pathMatch: 'full', redirectTo: MobileCheckInRoutes.Search },
      {
        path: 'guest-info',
        canActivate: [tripInHandGuard, overcapacityEntranceGuard],
        canDeactivate: [checkInGuestInfoLeaveGuard],
        loadComponent: () => import('../../check-in/guest-info/check-in-guest-info-page').then((file) => file.CheckInGuestInfoPage),
        data: { preload: MobileCheckInRoutes.Search },
      },
      {
        path: 'acknowledge',
        canActivate: [tripInHandGuard],
        canDeactivate: [payingGuard],
        loadComponent: () => import('../../check-in/acknowledge/check-in-acknowledge-page').then((file) => file.CheckInAcknowledgePage),
        data: { preload: MobileCheckInRoutes.GuestInfo },
      },
      {
        path: 'international-hub',
        canActivate: [tripInHandGuard],
        canDeactivate: [payingGuard],
        loadChildren: () => import('./international-hub-routes').then((file) => file.internationalHubRoutes),
      },
      {
        path: 'seats',
        canActivate: [OtaGuard, tripInHandGuard],
        canDeactivate: [payingGuard],
        runGuardsAndResolvers: 'paramsOrQueryParamsChange',
        loadComponent: () => import('../../booking/seats/seats-page').then((file) => file.SeatsPage),
        data: { preload: MobileCheckInRoutes.Acknowledge },
      },
      {
        path: 'bags',
        canActivate: [tripInHandGuard],
        canDeactivate: [payingGuard],
        loadComponent: () => import('../../booking/bags/bags-page').then((file) => file.BagsPage),
        data: { preload: MobileCheckInRoutes.Seats },
      },
      {
        path: 'summary',
        canActivate: [tripInHandGuard],
        loadComponent: () => import('../../trips/modify/summary-page').then((file) => file.SummaryPage),
        data: { preload: MobileCheckInRoutes.Bags },
      },
      {
        path: 'payment',
        canActivate: [tripInHandGuard],
        canDeactivate: [payingGuard],
        loadComponent: () => import('../../payment/page/payment-page').then((file) => file.PaymentPage),
        data: { preload: MobileCheckInRoutes.Summary },
      },
      {
        path: '',
        canMatch: [(_route, [page]) => !!page?.path.startsWith('bid-')],
        loadChildren: () => import('./bid-routes').then((file) => file.checkInBidRoutes),
      },
      {
        path: 'boarding-passes',
        canDeactivate: [boardingPassesLeaveGuard],
        children: [':journeyKey', ''].map((path) => ({ path, loadComponent: boardingPassesPage, data: { preload: FOR_PASSES } })),
      },
      // The last pages of a check-in need no current trip. A script that fails to load is tried again, so that the traveller sees the
      // outcome.
      {
        path: 'at-counter',
        loadComponent: () =>
          lazily(() => import('../../check-in/counter/check-in-at-counter-page')).then((file) => file.CheckInAtCounterPage),
      },
      {
        path: 'unverified-travel-docs',
        loadComponent: () =>
          lazily(() => import('../../check-in/counter/unverified-travel-docs-page')).then((file) => file.UnverifiedTravelDocsPage),
      },
    ],
  },
];
