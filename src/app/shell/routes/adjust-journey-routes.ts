/*
 * Lays out the exchange of a flight as steps with growing demands. `adjustJourneyGuard` stands
 * before every step except `success`, and from `new-flights` on `tripInHandGuard` is needed as
 * well. Groups with an empty path add guards without adding to the address, so where a route is
 * placed decides which checks it gets. `success` stands outside the groups and has a guard of its
 * own. The `preload` marks name the page or pages that come before a route in the flow.
 */
import type { Routes } from '@angular/router';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { lazily } from '../../platform/loading/lazily';
import { adjustJourneyGuard, adjustJourneyReturnGuard, adjustJourneySuccessGuard } from '../../trips/change-flights/adjust-journey-guards';
import { adjustJourneySummaryLeaveGuard } from '../../trips/change-flights/review/adjust-journey-summary-leave-guard';
import { payingGuard } from '../guards/paying-guard';
import { guardEachTrip, tripInHandGuard } from '../guards/trip-in-hand-guard';

/**
 * Both directions open the same page class from one script, so once either has loaded it, the
 * other needs no second download.
 */
const newFlightPage = () => import('../../trips/change-flights/new-flight/adjust-journey-page').then((file) => file.AdjustJourneyPage);

/** Routes under "/tabs/my-trips/trip/adjust-journey", where travellers exchange a booked flight for another. */
export const adjustJourneyRoutes: Routes = guardEachTrip([
  {
    path: '',
    canActivateChild: [adjustJourneyGuard],
    children: [
      {
        path: 'select-flights',
        // Travellers choose here which flights to exchange, before `tripInHandGuard` applies.
        // Adding that guard to the outer group would also demand it of this page and of `outbound`
        // and `return`.
        loadComponent: () =>
          import('../../trips/change-flights/select-flights/adjust-journey-flight-selector-page').then(
            (file) => file.AdjustJourneyFlightSelectorPage,
          ),
      },
      { path: 'outbound', loadComponent: newFlightPage, data: { preload: AdjustJourneyRoutes.SelectFlights } },
      { path: 'return', canActivate: [adjustJourneyReturnGuard], loadComponent: newFlightPage },
      {
        path: 'new-flights',
        canActivate: [tripInHandGuard],
        // This page commits an exchange that costs nothing.
        canDeactivate: [adjustJourneySummaryLeaveGuard],
        // An exchange without a charge can go from here to `success` without passing `payment`,
        // which is why `success` names both pages in its `preload`.
        loadComponent: () =>
          import('../../trips/change-flights/review/adjust-journey-summary-page').then((file) => file.AdjustJourneySummaryPage),
      },
      {
        path: '',
        canActivateChild: [tripInHandGuard],
        children: [
          { path: 'seats', loadComponent: () => import('../../booking/seats/seats-page').then((file) => file.SeatsPage) },
          { path: 'bags', loadComponent: () => import('../../booking/bags/bags-page').then((file) => file.BagsPage) },
          { path: 'extras', loadComponent: () => import('../../booking/extras/extras-page').then((file) => file.ExtrasPage) },
          { path: 'summary', loadComponent: () => import('../../trips/modify/summary-page').then((file) => file.SummaryPage) },
          {
            path: 'payment',
            canDeactivate: [payingGuard],
            // The group already checks for a trip in hand before any of its pages opens, so this
            // route adds only the check on leaving.
            loadComponent: () => import('../../payment/page/payment-page').then((file) => file.PaymentPage),
          },
        ],
      },
    ],
  },
  {
    path: 'success',
    canActivate: [adjustJourneySuccessGuard],
    // The flights have been changed, so a script that fails to load is tried again.
    loadComponent: () =>
      lazily(() => import('../../trips/change-flights/success/adjust-journey-success-page')).then((file) => file.AdjustJourneySuccessPage),
    data: { preload: [AdjustJourneyRoutes.NewFlights, AdjustJourneyRoutes.Payment] },
  },
]);
