import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { MobileReimburseRoutes } from '../../core/navigation/routes';
import { ReimburseService } from './reimburse-service';

/** Leads to the trip if the page has nothing to reimburse, or the reimbursement is already complete. */
export const reimburseGuard: CanActivateFn = ({ queryParams }, { url }) => {
  const reimburse = inject(ReimburseService);
  const isDone = !!reimburse.reimbursement();
  const isBegun = !!reimburse.getBookingRequest() && !isDone;
  const isChosen = isBegun && reimburse.isReimbursingJourneyFlags().length > 0;
  const [path] = url.split('?');
  const isOpen = path === MobileReimburseRoutes.Success ? isDone : path === MobileReimburseRoutes.NewFlights ? isChosen : isBegun;
  if (isOpen) return true;
  const { recordLocator } = queryParams as Partial<Record<string, string>>;
  const trip = recordLocator && !reimburse.isGone(recordLocator) ? { recordLocator, lastName: '' } : null;
  return inject(Router).parseUrl(addressOf(wayOut(url, trip)));
};
