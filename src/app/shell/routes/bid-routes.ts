import type { Route, Routes } from '@angular/router';
import { lazily } from '../../platform/loading/lazily';
import { bidDeepLinkGuard } from '../../trips/bid/bid-deep-link-guard';
import { bidInHandGuard } from '../../trips/bid/bid-in-hand-guard';
import { bidMadeGuard, bidSuccessLeaveGuard, resetBookingGuard } from '../../trips/bid/bid-success-guards';

const flightSelect: Route = {
  path: 'bid-flight-select',
  loadComponent: () => import('../../trips/bid/bid-flight-select-page').then((file) => file.BidFlightSelectPage),
};
const compensation: Route = {
  path: 'bid-compensation',
  loadComponent: () => import('../../trips/bid/bid-compensation-page').then((file) => file.BidCompensationPage),
};
const confirm: Route = {
  path: 'bid-confirm',
  loadComponent: () => import('../../trips/bid/bid-confirm-page').then((file) => file.BidConfirmPage),
};
const success: Route = {
  path: 'bid-success',
  // The airline already has the bid, so a script that fails to load is tried again.
  loadComponent: () => lazily(() => import('../../trips/bid/bid-success-page')).then((file) => file.BidSuccessPage),
};

/** Routes under "/tabs/my-trips/trip" for the bids of guests on an oversold flight. */
export const tripBidRoutes: Routes = [
  // A link may open the page on screen for another flight.
  ...[flightSelect, compensation].map((page): Route => ({
    ...page,
    canActivate: [bidDeepLinkGuard],
    runGuardsAndResolvers: 'paramsOrQueryParamsChange',
  })),
  { ...confirm, canActivate: [bidInHandGuard] },
  { ...success, canActivate: [resetBookingGuard] },
];

/** Routes under "/tabs/check-in" for the same bids. */
export const checkInBidRoutes: Routes = [
  ...[flightSelect, compensation, confirm].map((page) => ({ ...page, canActivate: [bidInHandGuard] })),
  { ...success, canActivate: [bidMadeGuard], canDeactivate: [bidSuccessLeaveGuard] },
];
