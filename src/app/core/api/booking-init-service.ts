import { inject, Injectable } from '@angular/core';
import { KVQ_CONFIG } from '../config/config-tokens';
import { StoreService } from '../state/store-service';

/** Keeps the session's token at hand for the variables of gateway calls. */
@Injectable({ providedIn: 'root' })
export class BookingInitService {
  readonly kvqConfig = inject(KVQ_CONFIG);
  /** Stays as it was while the store has no token; null before the first one. Read it when the request is built. */
  navToken: string | null = null;

  constructor() {
    inject(StoreService).token$.subscribe(({ token }) => (this.navToken = token));
  }

  /** Sets how a commit is waited for, where the settings don't. Called once at the start. */
  initialize() {
    this.kvqConfig.bookingCommitPollSettings ??= {
      maxPollDurationMilliseconds: 90_000,
      startPollDelayMilliseconds: 0,
      pollIntervalMilliseconds: 2000,
    };
  }
}
