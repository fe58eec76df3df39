import type { Signal } from '@angular/core';
import { ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { fromEvent, map } from 'rxjs';

export interface PageVisits {
  /** Comes at each visit, before the page shows. */
  readonly entered$: Observable<void>;
  /** Comes when another page has taken this one's place. */
  readonly left$: Observable<void>;
  readonly isShown: Signal<boolean>;
}

/**
 * Follows the visits to the page that asks. The outlet keeps left pages alive, so neither constructor nor destruction tells of them;
 * the outlet itself does, on the page's element.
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
  return { entered$, left$, isShown: isShown.asReadonly() };
}
