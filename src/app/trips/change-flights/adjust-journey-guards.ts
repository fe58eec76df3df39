import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { firstValueFrom, lastValueFrom, timer } from 'rxjs';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { readSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { AdjustJourneyService } from './adjust-journey-service';
import { ChangeSettlement } from './change-settlement';

/** So long, in milliseconds, the page that confirms a change waits for what follows it. */
const SETTLING_LIMIT = 5000;

/** On these pages flights are chosen; all others show or complete what was sold. */
const CHOICES: readonly string[] = [AdjustJourneyRoutes.Outbound, AdjustJourneyRoutes.Return];

/**
 * For every page of a change of flights but the last. Without a change in hand it leads to the trip; one whose new flights the session has no
 * more begins again with the choice of the flights.
 */
export const adjustJourneyGuard: CanActivateFn = async (_, { url }) => {
  const router = inject(Router);
  const [path] = url.split('?');
  // Only that page can learn how a payment went that a reload has cut off.
  if (path === AdjustJourneyRoutes.Payment && readSession(StorageKey.PendingCommit)) return true;
  const [adjusting, { trip }] = [inject(AdjustJourneyService), inject(CommittedBooking)];
  const config = adjusting.adjustJourneyConfig();
  // Who steps back just as the last page opens must learn that the flights are changed.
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

/** Back from the new flights of a whole trip the choice begins with the way out: the way back alone can't be chosen again. */
export const adjustJourneyReturnGuard: CanActivateFn = () => {
  const router = inject(Router);
  const flags = inject(AdjustJourneyService).adjustJourneyConfig()?.isAdjustingJourneyFlags ?? [];
  const onlyReturnChanges = flags.length === 2 && !flags[0] && !!flags[1];
  const isBack = router.url.split('?')[0] === AdjustJourneyRoutes.NewFlights;
  return onlyReturnChanges || !isBack || router.parseUrl(AdjustJourneyRoutes.Outbound);
};

/** Tells the airline what the change has used up. The page opens however that goes. */
export const adjustJourneySuccessGuard: CanActivateFn = async () => {
  // The browser's history leads here, too, and flights that were chosen since then aren't changed yet.
  if (!inject(CommittedBooking).trip?.isInHand) return true;
  inject(AdjustJourneyService).markDone();
  const settled = lastValueFrom(inject(ChangeSettlement).settle(), { defaultValue: null });
  await Promise.race([settled, firstValueFrom(timer(SETTLING_LIMIT))]);
  return true;
};
