import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, forkJoin, map, of, switchMap } from 'rxjs';
import { DAY } from '../../../core/model/time/time-lengths';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { canRateApp } from './rate-app';
import { RateAppWrapperService } from './rate-app-wrapper-service';

/** An occasion for a review prompt. */
export interface AppReviewPromptSource {
  key: string;
  /** The minimum time in milliseconds between two prompts on this occasion. */
  timeout: number;
}

interface Prompted {
  lastPrompted?: string;
}

type AppReviewPromptState = Prompted & { bySource?: Partial<Record<string, Prompted>> };

const EIGHT_WEEKS = 8 * 7 * DAY;

export const BookingSuccess: AppReviewPromptSource = { key: 'bookingSuccess', timeout: EIGHT_WEEKS };

const isOver = ({ lastPrompted }: Prompted, timeout: number) => !(Date.parse(lastPrompted ?? '') + timeout > Date.now());

/** Prompts for reviews, but not too often. */
@Injectable({ providedIn: 'root' })
export class AppReviewService {
  private readonly storage = inject(StorageService);
  private readonly rateApp = inject(RateAppWrapperService);

  readonly storageKeys = { state: `${AppStorageKey.AppReviewPrompt}.state` } as const;
  /** The minimum time between any two prompts. */
  readonly promptRateLimitTimeout = EIGHT_WEEKS;

  /** Emits whether the prompt was requested. */
  showPrompt(source?: AppReviewPromptSource): Observable<boolean> {
    return this.promptTimeoutElapsed(source).pipe(
      switchMap((isAllowed) =>
        isAllowed && canRateApp()
          ? forkJoin([defer(() => this.rateApp.requestReview()), this.updateState(source)]).pipe(map(() => true))
          : of(false),
      ),
    );
  }

  promptTimeoutElapsed(source?: AppReviewPromptSource): Observable<boolean> {
    return this.readState().pipe(
      map((state) => {
        const last = source && state.bySource?.[source.key];
        return isOver(state, this.promptRateLimitTimeout) && (!last || isOver(last, source.timeout));
      }),
    );
  }

  updateState(source?: AppReviewPromptSource): Observable<void> {
    return this.readState().pipe(
      switchMap(({ bySource }) => {
        const lastPrompted = new Date().toISOString();
        const sources = source ? { ...bySource, [source.key]: { ...bySource?.[source.key], lastPrompted } } : (bySource ?? {});
        return this.storage.setItem(this.storageKeys.state, { lastPrompted, bySource: sources } satisfies AppReviewPromptState);
      }),
    );
  }

  private readState(): Observable<AppReviewPromptState> {
    return this.storage.getItem<AppReviewPromptState>(this.storageKeys.state).pipe(map((state) => state ?? {}));
  }
}
