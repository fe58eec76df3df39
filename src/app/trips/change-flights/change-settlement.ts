import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, EMPTY, ignoreElements } from 'rxjs';
import type { SentCommit } from '../../core/booking/pending-commit';
import type { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { ErrorService } from '../../platform/errors/error-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { KnownTrip } from '../trip/trip-reader';
import type { SoldChange } from './adjusted-journey';
import type { WaiverMatch } from './matching-waiver';
import { TravelWaiverApiService } from './travel-waiver-api-service';

/** The offers that a flight change uses up: a waiver, and the free move of a flight that the airline has changed itself. */
export interface Settlement {
  bookingKey: string;
  waiver: { travelWaiverId: string; travelWaiverOptionTypeId: string } | null;
  reason: SelfServableReason | null;
  /** Null means the whole booking. */
  journeyKeys: (string | null)[];
}

/** A settlement with the change that it belongs to. */
interface KeptSettlement extends Settlement {
  recordLocator: string;
  sold: SoldChange;
}

/** Whether this commit has put these flights into this trip. */
export const isCommitOf = (sent: SentCommit, recordLocator: string, { newJourneyKeys }: SoldChange) =>
  sent.recordLocator === recordLocator && newJourneyKeys.every((journeyKey) => sent.journeyKeys.includes(journeyKey));

/** `isAdjusting` and `exchangeFlags` are in the order of the booked journeys. */
export function settlementOf(
  { booking: { bookingKey, journeys }, flags, selfServableInfo }: KnownTrip,
  isAdjusting: readonly boolean[],
  exchangeFlags: readonly boolean[],
  match: WaiverMatch | null,
): Settlement {
  const changed = journeys.flatMap((_, i) => (isAdjusting[i] ? [i] : []));
  const isDisturbed = (i: number) => flags.journeyCanceledFlags[i] || flags.journeyChangedFlags[i] || flags.journeyDelayedFlags[i];
  // The offer stays open after a late flight is on time again. Then any change uses it up, because any flight can be moved for nothing.
  const concerned = journeys.some((_, i) => isDisturbed(i)) ? changed.filter(isDisturbed) : changed;
  const isOffered = selfServableInfo.selfServableChoices.includes(SelfServableChoice.FARE_OVERRIDE) && concerned.length > 0;
  const isWaived = match && changed.some((i) => exchangeFlags[i]);
  return {
    bookingKey: bookingKey ?? '',
    waiver: isWaived ? { travelWaiverId: match.waiver.id, travelWaiverOptionTypeId: match.fareOverrideOptionId } : null,
    reason: isOffered ? selfServableInfo.selfServableReason : null,
    journeyKeys: changed.length === journeys.length ? [null] : concerned.map((i) => journeys[i]!.journeyKey),
  };
}

/**
 * Tells the airline what a committed change has used up. The settlement is kept in the tab's session storage, because a payment may end
 * after a reload.
 */
@Injectable({ providedIn: 'root' })
export class ChangeSettlement {
  private readonly waivers = inject(TravelWaiverApiService);
  private readonly cases = inject(SelfServeApiService);
  private readonly errors = inject(ErrorService);

  keep(settlement: Settlement, recordLocator: string, sold: SoldChange) {
    const kept: KeptSettlement = { ...settlement, recordLocator, sold };
    writeSession(StorageKey.ChangeSettlement, kept);
  }

  forget() {
    removeSession(StorageKey.ChangeSettlement);
  }

  /**
   * Runs once for each change. The flights have been changed by now, so failures are only reported. Pass the commit if the traveller has gone
   * on before its outcome was known: since then, another change may have replaced the settlement with its own, which isn't due yet.
   */
  settle(late?: SentCommit): Observable<never> {
    return defer(() => {
      const settlement = readSession<KeptSettlement>(StorageKey.ChangeSettlement);
      if (!settlement || (late && !isCommitOf(late, settlement.recordLocator, settlement.sold))) return EMPTY;
      this.forget();
      const { bookingKey, waiver, reason, journeyKeys } = settlement;
      const choice = SelfServableChoice.FARE_OVERRIDE;
      const resolutions = reason
        ? journeyKeys.map((journeyKey) => this.cases.resolve(reason, { bookingKey, choice, journeyKey: journeyKey ?? undefined }))
        : [];
      const steps: Observable<unknown>[] = waiver ? [this.waivers.redeemTravelWaiver(bookingKey, waiver), ...resolutions] : resolutions;
      return concat(...steps.map((step) => step.pipe(ignoreElements(), this.reported())));
    });
  }

  private reported() {
    return catchError<never, Observable<never>>((failure: unknown) => {
      this.errors.processError(failure);
      return EMPTY;
    });
  }
}
