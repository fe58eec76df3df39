import { inject, Injectable } from '@angular/core';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';

/** A commit that was sent, and whose outcome the traveller doesn't know yet. */
export interface SentCommit {
  redisKey: string;
  /** Of a trip that was booked before. */
  recordLocator?: string | null;
  /** Whether trip protection or a hotel was to be bought after it. */
  hasExtras?: boolean;
  /** Whether it was sent without a payment, for a travel agent. */
  isPaidLater?: boolean;
  /** Whether it gives up flights. */
  isCancellation?: boolean;
}

const journeyKeysOf = (booking: Booking | null) => (booking?.journeys ?? []).map(({ journeyKey }) => journeyKey).join(' ');

/**
 * Keeps the key of a commit in the tab from just before it goes out until its outcome is known, so that it can be asked for after a
 * reload, and nobody pays twice. `SessionService` removes it with the trip.
 */
@Injectable({ providedIn: 'root' })
export class PendingCommit {
  private readonly store = inject(StoreService);

  /** What the trip in hand waits for. */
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
