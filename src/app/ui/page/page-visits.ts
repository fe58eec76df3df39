import type { Signal } from '@angular/core';
import { ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { distinctUntilChanged, filter, fromEvent, map, pairwise, timestamp } from 'rxjs';
import { StoreService } from '../../core/state/store-service';

export interface PageVisits {
  /** Emits at the start of each visit, before the page is visible. */
  readonly entered$: Observable<void>;
  /** Emits when another page has replaced this one. */
  readonly left$: Observable<void>;
  readonly isShown: Signal<boolean>;
  /**
   * Emits when the traveller returns to the app and to this page after more than a minute. What the page shows may be out of date. Doesn't
   * emit during a commit, whose booking must stay as it is.
   */
  readonly cameBack$: Observable<void>;
}

/** How long, in milliseconds, the app must have been in the background. */
const AWAY = 60_000;

/**
 * Reports when the traveller enters and leaves the page that calls this. Ionic's outlet keeps pages alive after they are left, so their
 * creation and destruction say nothing about visits. Instead, the outlet sends events to the page's element.
 */
export function pageVisits(): PageVisits {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const on = (event: string) =>
    fromEvent(page, event).pipe(
      map(() => undefined),
      takeUntilDestroyed(),
    );
  const [entered$, left$] = [on('ionViewWillEnter'), on('ionViewDidLeave')];
  const isShown = signal(false);
  entered$.subscribe(() => isShown.set(true));
  left$.subscribe(() => isShown.set(false));
  const { appIsOpen$, commitUnderWay } = inject(StoreService);
  const cameBack$ = appIsOpen$.pipe(
    distinctUntilChanged(),
    timestamp(),
    pairwise(),
    filter(([left, back]) => back.value && back.timestamp - left.timestamp > AWAY && isShown() && !commitUnderWay.value),
    map(() => undefined),
    takeUntilDestroyed(),
  );
  return { entered$, left$, isShown: isShown.asReadonly(), cameBack$ };
}
