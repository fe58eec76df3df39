import type { Signal } from '@angular/core';
import { ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { fromEvent, map } from 'rxjs';

export interface PageVisits {
  /** Emits at the start of each visit, before the page is visible. */
  readonly entered$: Observable<void>;
  /** Emits when another page has replaced this one. */
  readonly left$: Observable<void>;
  readonly isShown: Signal<boolean>;
}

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
  return { entered$, left$, isShown: isShown.asReadonly() };
}
