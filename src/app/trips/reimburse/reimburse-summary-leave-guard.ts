import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { MobileReimburseRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import type { ReimburseSummaryPage } from './reimburse-summary-page';

/** Keeps travellers on the summary while their flights are being reimbursed, because the outcome is shown from there. */
export const reimburseSummaryLeaveGuard: CanDeactivateFn<ReimburseSummaryPage> = (page, _route, _state, { url }) => {
  if (inject(StoreService).commitUnderWay.value) return false;
  // The request may be about to be sent. Only the way back is closed, because the same write opens the success page.
  return !page.writes.isBusy() || !url.startsWith(MobileReimburseRoutes.SelectFlights);
};
