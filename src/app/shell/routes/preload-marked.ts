import { inject, Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, from, switchMap, timer } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { firstUse } from '../../platform/loading/first-use';

/** Marks pages that show saved boarding passes or are needed on board. They are loaded if there are saved passes. */
export const FOR_SAVED_PASSES = 'saved-passes';

/**
 * Loads the pages marked `data: { preload: true }` after the first screen, because a browser can't load them without a network. A page
 * marked with one or more addresses is loaded while the traveller reads one of those pages or a page below it. The last page of a payment or
 * a check-in is marked too, because it must open even if the connection is gone by then.
 */
@Injectable({ providedIn: 'root' })
export class PreloadMarked implements PreloadingStrategy {
  private readonly router = inject(Router);
  private readonly savedPasses = inject(BoardingPassCacheService);

  preload(route: Route, load: () => Observable<unknown>) {
    const marks = [route.data?.['preload'] as boolean | string | string[] | undefined].flat();
    // A failure would end the preloading of all other pages.
    const loaded$ = from(firstUse).pipe(
      switchMap(load),
      catchError(() => EMPTY),
    );
    if (marks.includes(true)) return loaded$;
    const { url } = this.router;
    // Lets the current page load its own data first.
    if (marks.some((mark) => typeof mark === 'string' && url.startsWith(mark))) return timer(1000).pipe(switchMap(() => loaded$));
    if (!marks.includes(FOR_SAVED_PASSES)) return EMPTY;
    return this.savedPasses.getCachedBoardingPass().pipe(switchMap((saved) => (saved ? loaded$ : EMPTY)));
  }
}
