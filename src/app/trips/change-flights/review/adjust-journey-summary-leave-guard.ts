import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { AdjustJourneyRoutes } from '../../../core/navigation/routes';
import { StoreService } from '../../../core/state/store-service';
import type { AdjustJourneySummaryPage } from './adjust-journey-summary-page';

/** The pages on which the traveller chooses flights. They reset the session. */
const CHOICES = [AdjustJourneyRoutes.SelectFlights, AdjustJourneyRoutes.Outbound, AdjustJourneyRoutes.Return];

/** Keeps travellers on the review while a free change is being committed, because the outcome is shown from there. */
export const adjustJourneySummaryLeaveGuard: CanDeactivateFn<AdjustJourneySummaryPage> = (page, _route, _state, { url }) => {
  if (inject(StoreService).commitUnderWay.value) return false;
  // The commit may be about to be sent. Only the way back is closed, because the same write opens the next page.
  return !page.writes.isBusy() || !CHOICES.some((choice) => url.startsWith(choice));
};
