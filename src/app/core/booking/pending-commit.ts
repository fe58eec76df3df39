import { inject, Injectable } from '@angular/core';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';

/** A commit that was sent but whose outcome the traveller doesn't know yet. */
export interface SentCommit {
  redisKey: string;
  /** Set if the trip was already booked before the commit. */
  recordLocator?: string | null;
  /** Whether trip protection or a hotel is still to be bought after the commit. */
  hasExtras?: boolean;
  /** Whether it was sent without a payment because a travel agent pays later. */
  isPaidLater?: boolean;
  /** Whether it cancels flights. */
  isCancellation?: boolean;
}

const journeyKeysOf = (booking: Booking | null) => (booking?.journeys ?? []).map(({ journeyKey }) => journeyKey).join(' ');

/**
 * Stores a commit's key in the tab from just before it is sent until its outcome is known. After a reload the app can then ask for the
 * outcome, and nobody pays twice. `SessionService` removes the key with the trip.
 */
@Injectable({ providedIn: 'root' })
export class PendingCommit {
  private readonly store = inject(StoreService);

  /** The commit whose outcome the current trip is waiting for. */
  get sent(): SentCommit | undefined {
    const kept = readSession<SentCommit & { journeyKeys: string }>(StorageKey.PendingCommit);
    return kept?.journeyKeys === journeyKeysOf(this.store.snapshot().booking) ? kept : undefined;
  }

  keep(commit: SentCommit) {
    writeSession(StorageKey.PendingCommit, { ...commit, journeyKeys: journeyKeysOf(this.store.snapshot().booking) });
  }

  forget() {
    removeSession(StorageKey.PendingCommit);
  }
}
