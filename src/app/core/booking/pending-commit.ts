import { inject, Injectable } from '@angular/core';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';

interface Kept {
  redisKey: string;
  /** The trip that it buys or changes. */
  journeyKeys: string;
}

const journeyKeysOf = (booking: Booking | null) => (booking?.journeys ?? []).map(({ journeyKey }) => journeyKey).join(' ');

/**
 * Keeps the key of a commit in the tab from just before it goes out until its outcome is known, so that after a reload it can be asked
 * for, and nobody pays twice. It goes with the trip, too: `SessionService` sees to that.
 */
@Injectable({ providedIn: 'root' })
export class PendingCommit {
  private readonly store = inject(StoreService);

  /** The key of the commit that the trip in hand waits for. */
  get redisKey(): string | undefined {
    const kept = readSession<Kept>(StorageKey.PendingCommit);
    return kept && kept.journeyKeys === journeyKeysOf(this.store.snapshot().booking) ? kept.redisKey : undefined;
  }

  keep(redisKey: string) {
    writeSession(StorageKey.PendingCommit, { redisKey, journeyKeys: journeyKeysOf(this.store.snapshot().booking) } satisfies Kept);
  }

  forget() {
    removeSession(StorageKey.PendingCommit);
  }
}
