import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { MobileReimburseRoutes } from '../../core/navigation/routes';
import { isMeant } from '../trip/is-meant';
import { ReimburseService } from './reimburse-service';

/** Leads to the trip if the page has nothing to reimburse on it, or the reimbursement is already complete. */
export const reimburseGuard: CanActivateFn = ({ queryParams }, { url }) => {
  const reimburse = inject(ReimburseService);
  const { recordLocator } = queryParams as Partial<Record<string, string>>;
  const begun = reimburse.getBookingRequest();
  const isDone = !!reimburse.reimbursement();
  const isBegun = !!begun && !isDone;
  const isChosen = isBegun && reimburse.isReimbursingJourneyFlags().length > 0;
  const [path] = url.split('?');
  const isOpen = path === MobileReimburseRoutes.Success ? isDone : path === MobileReimburseRoutes.NewFlights ? isChosen : isBegun;
  if (isOpen && isMeant(recordLocator, begun?.recordLocator)) return true;
  const trip = recordLocator && !reimburse.isGone(recordLocator) ? { recordLocator, lastName: '' } : null;
  return inject(Router).parseUrl(addressOf(wayOut(url, trip)));
};
