/*
 * Leads from the search page through results, seats, bags, passengers and extras to payment and
 * success. The flow's pages share a parent with an empty path, so `TabsGuard` runs when travellers
 * leave the whole group, the search page included, and not between its steps. Pages from `seats`
 * to `payment` need a trip in hand, and from `passengers` on `AuthGuard` applies too; `success`
 * keeps only the latter. The `preload` marks name the step before a page. The order of the two
 * `payment` routes matters.
 */
import type { Routes } from '@angular/router';
import { OtaGuard } from '../../booking/search/travel-agency/ota-guard';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { lazily } from '../../platform/loading/lazily';
import { AuthGuard } from '../guards/auth-guard';
import { payingGuard } from '../guards/paying-guard';
import { redesignedPaymentGuard } from '../guards/redesigned-payment-guard';
import { TabsGuard } from '../guards/tabs-guard';
import { tripInHandGuard } from '../guards/trip-in-hand-guard';

/**
 * The outbound and return results use one script, so the `preload` mark on the outbound route also
 * brings what the return route needs.
 */
const availabilityPage = () => import('../../booking/results/availability-page/availability-page').then((file) => file.AvailabilityPage);
const bundleSelectionPage = () =>
  import('../../booking/results/bundle-selection/bundle-selection-page').then((file) => file.BundleSelectionPage);

/** Routes under "/tabs/booking". */
export const bookingTabRoutes: Routes = [
  { path: '', pathMatch: 'full', loadComponent: () => import('../../booking/search/search-page').then((file) => file.SearchPage) },
  // The booking flow. Travellers can move within it freely, but leaving it with an open booking asks them first.
  {
    path: '',
    canDeactivate: [TabsGuard],
    children: [
      { path: 'availability/outbound', loadComponent: availabilityPage, data: { preload: MobileBookingRoutes.Base } },
      { path: 'availability/return', loadComponent: availabilityPage },
      { path: 'availability/outbound/bundle', loadComponent: bundleSelectionPage, data: { preload: MobileBookingRoutes.Outbound } },
      { path: 'availability/return/bundle', loadComponent: bundleSelectionPage },
      {
        path: 'flexible-search',
        // This page opens without a guard, but as it belongs to the flow, going back from it to
        // the plain search still runs `TabsGuard`.
        loadComponent: () => import('../../booking/search/flexible/flexible-search-page').then((file) => file.FlexibleSearchPage),
      },
      {
        path: 'seats',
        canActivate: [OtaGuard, tripInHandGuard],
        // The traveller may press another travel agency's link while the last one's trip is shown.
        runGuardsAndResolvers: 'paramsOrQueryParamsChange',
        // A failed script is tried again here. Reloading the app would sell the trip from an agency's link a second time.
        loadComponent: () => lazily(() => import('../../booking/seats/seats-page')).then((file) => file.SeatsPage),
      },
      {
        path: 'bags',
        canActivate: [tripInHandGuard],
        loadComponent: () => import('../../booking/bags/bags-page').then((file) => file.BagsPage),
        data: { preload: MobileBookingRoutes.Seats },
      },
      {
        path: 'passengers',
        canActivate: [tripInHandGuard, AuthGuard],
        // `AuthGuard` first applies here; seats and bags can be chosen without it. If both guards
        // send the traveller elsewhere, Angular follows the one listed first.
        loadComponent: () => import('../../booking/passengers/passengers-page').then((file) => file.PassengersPage),
        data: { preload: MobileBookingRoutes.Bags },
      },
      {
        path: 'extras',
        canActivate: [tripInHandGuard, AuthGuard],
        // The flows for exchanged flights and acknowledged changes open this same page class, so a
        // change to it reaches them as well.
        loadComponent: () => import('../../booking/extras/extras-page').then((file) => file.ExtrasPage),
        data: { preload: MobileBookingRoutes.Passengers },
      },
      {
        path: 'hotels',
        canActivate: [tripInHandGuard, AuthGuard],
        loadComponent: () => import('../../travel-commerce/hotels/page/hotels-page').then((file) => file.HotelsPage),
      },
      {
        path: 'payment',
        canMatch: [redesignedPaymentGuard],
        canActivate: [tripInHandGuard, AuthGuard],
        canDeactivate: [payingGuard],
        // The router takes the first route that matches, so this one must stay ahead of its
        // namesake below. When `redesignedPaymentGuard` refuses, matching goes on and finds the
        // other `payment`. In the reverse order the route without `canMatch` would win each time,
        // and this page would never open.
        loadComponent: () => import('../../payment/page/booking-payment-page').then((file) => file.BookingPaymentPage),
        data: { preload: MobileBookingRoutes.Extras },
      },
      {
        path: 'payment',
        canActivate: [tripInHandGuard, AuthGuard],
        canDeactivate: [payingGuard],
        // Opens when the guard of the route above refuses. The two routes share only their
        // parent's `TabsGuard`, so a guard needed for both has to be listed in both. On the way to
        // `success` only `payingGuard` is asked; on the way out of the flow it is asked first,
        // then `TabsGuard`.
        loadComponent: () => import('../../payment/page/payment-page').then((file) => file.PaymentPage),
      },
      {
        path: 'success',
        canActivate: [AuthGuard],
        // The trip has been paid for, so a script that fails to load is tried again.
        loadComponent: () => lazily(() => import('../../booking/success/success-page')).then((file) => file.SuccessPage),
        data: { preload: MobileBookingRoutes.Payment },
      },
    ],
  },
];
