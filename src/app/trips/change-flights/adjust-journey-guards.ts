import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { firstValueFrom, lastValueFrom, timer } from 'rxjs';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { PendingCommit } from '../../core/booking/pending-commit';
import { addressOf, wayOut, wayOutOf } from '../../core/navigation/flow';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { isMeant } from '../trip/is-meant';
import { AdjustJourneyService } from './adjust-journey-service';
import { ChangeSettlement } from './change-settlement';

/** How long, in milliseconds, the confirmation page waits until the airline knows what the change has used up. */
const SETTLING_LIMIT = 5000;

/** The traveller chooses flights on these pages. The other pages show or complete the flights that were sold. */
const CHOICES: readonly string[] = [AdjustJourneyRoutes.Outbound, AdjustJourneyRoutes.Return];

/**
 * Guards every page of a flight change except the last. Without a change in hand it leads to the trip. If the session no longer has the new
 * flights, the traveller chooses the flights to change again. A change begins on the trip's own page, so a link to another trip leads
 * there.
 */
export const adjustJourneyGuard: CanActivateFn = async ({ queryParams }, { url }) => {
  const router = inject(Router);
  const [path] = url.split('?');
  // After a reload during the commit, the page stays until its outcome is known.
  const { last } = inject(PendingCommit);
  if (!CHOICES.includes(path!) && last && !last.isLeftOpen) return true;
  const [adjusting, { trip }] = [inject(AdjustJourneyService), inject(CommittedBooking)];
  const config = adjusting.adjustJourneyConfig();
  const { recordLocator } = queryParams as Partial<Record<string, string>>;
  if (!isMeant(recordLocator, config?.getBookingRequest.recordLocator)) return router.parseUrl(wayOutOf(url, null));
  // A traveller who goes back just as the confirmation opens still has to see that the flights have changed.
  if (adjusting.isDone() && trip?.isInHand) return router.parseUrl(AdjustJourneyRoutes.Success);
  if (!config || adjusting.isDone()) return router.parseUrl(addressOf(wayOut(url, trip)));
  const isChosen = !!config.isAdjustingJourneyFlags?.some(Boolean);
  // Pages that lead back to the choice of flights needn't know which flights change.
  if (isChosen && path === AdjustJourneyRoutes.Outbound && !config.isAdjustingJourneyFlags?.[0]) {
    return router.parseUrl(AdjustJourneyRoutes.Return);
  }
  if (path === AdjustJourneyRoutes.SelectFlights || (isChosen && CHOICES.includes(path!))) return true;
  const isReady = isChosen && (adjusting.isSold() || (await firstValueFrom(adjusting.resume())));
  return isReady || router.parseUrl(AdjustJourneyRoutes.SelectFlights);
};

/**
 * When the traveller goes back from the review and the outbound flight changes too, the choice starts with that flight: the return flight
 * can't be chosen again by itself.
 */
export const adjustJourneyReturnGuard: CanActivateFn = () => {
  const router = inject(Router);
  const flags = inject(AdjustJourneyService).adjustJourneyConfig()?.isAdjustingJourneyFlags ?? [];
  const onlyReturnChanges = flags.length === 2 && !flags[0] && !!flags[1];
  const isBack = router.url.split('?')[0] === AdjustJourneyRoutes.NewFlights;
  return onlyReturnChanges || !isBack || router.parseUrl(AdjustJourneyRoutes.Outbound);
};

/** Tells the airline what the change has used up. The page opens even if that fails. */
export const adjustJourneySuccessGuard: CanActivateFn = async () => {
  // The browser's history can also lead here, after the traveller has chosen other flights that aren't committed yet.
  if (!inject(CommittedBooking).trip?.isInHand) return true;
  inject(AdjustJourneyService).markDone();
  const settled = lastValueFrom(inject(ChangeSettlement).settle(), { defaultValue: null });
  await Promise.race([settled, firstValueFrom(timer(SETTLING_LIMIT))]);
  return true;
};
