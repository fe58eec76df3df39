import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, take } from 'rxjs';
import { KVQ_CONFIG } from '../config/config-tokens';
import { StoreService } from '../state/store-service';
import { failWithoutAnswer } from './answer-limit';

/** Provides the session's token for the variables of gateway calls. */
@Injectable({ providedIn: 'root' })
export class BookingInitService {
  private readonly store = inject(StoreService);
  readonly kvqConfig = inject(KVQ_CONFIG);
  /** The last token that the store had; null before the first one. Read it when you build the request. */
  navToken: string | null = null;

  constructor() {
    this.store.token$.subscribe(({ token }) => (this.navToken = token));
  }

  /** Emits the token as soon as there is one. A request without a token would start a new session and lose the open cart. */
  waitForToken(): Observable<string> {
    return this.store.token$.pipe(
      map(({ token }) => token),
      failWithoutAnswer(),
      take(1),
    );
  }

  /** Sets how to poll for the result of a commit, unless the settings already do. Called once when the app starts. */
  initialize() {
    this.kvqConfig.bookingCommitPollSettings ??= {
      maxPollDurationMilliseconds: 90_000,
      startPollDelayMilliseconds: 0,
      pollIntervalMilliseconds: 2000,
    };
  }
}
