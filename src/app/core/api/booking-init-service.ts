import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, take } from 'rxjs';
import { KVQ_CONFIG } from '../config/config-tokens';
import { StoreService } from '../state/store-service';
import { failWithoutAnswer } from './answer-limit';

/** Keeps the session's token at hand for the variables of gateway calls. */
@Injectable({ providedIn: 'root' })
export class BookingInitService {
  private readonly store = inject(StoreService);
  readonly kvqConfig = inject(KVQ_CONFIG);
  /** Stays as it was while the store has no token; null before the first one. Read it when the request is built. */
  navToken: string | null = null;

  constructor() {
    this.store.token$.subscribe(({ token }) => (this.navToken = token));
  }

  /** Delivers the token as soon as there is one. A request without a token would start a new session, and the open cart would be gone. */
  waitForToken(): Observable<string> {
    return this.store.token$.pipe(
      map(({ token }) => token),
      failWithoutAnswer(),
      take(1),
    );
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
