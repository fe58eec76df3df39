import { inject, Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, from, switchMap, timer } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { firstUse } from '../../platform/loading/first-use';

/** Marks what shows saved boarding passes, and what is wanted on board: loaded where there are some. */
export const FOR_SAVED_PASSES = 'saved-passes';

/**
 * Loads the pages marked `data: { preload: true }` after the first screen: without a network a browser could not load them any more.
 * A page marked with the address of the one before it, or with several, is loaded while the traveller reads that one. Where a payment or a
 * check-in ends is marked too: the line may be gone by then, and the outcome must show.
 */
@Injectable({ providedIn: 'root' })
export class PreloadMarked implements PreloadingStrategy {
  private readonly router = inject(Router);
  private readonly savedPasses = inject(BoardingPassCacheService);

  preload(route: Route, load: () => Observable<unknown>) {
    const marks = [route.data?.['preload'] as boolean | string | string[] | undefined].flat();
    // One that fails would end the preloading of all others.
    const loaded$ = from(firstUse).pipe(
      switchMap(load),
      catchError(() => EMPTY),
    );
    if (marks.includes(true)) return loaded$;
    const [address] = this.router.url.split('?');
    // What the page before asks for itself goes first.
    if (marks.includes(address)) return timer(1000).pipe(switchMap(() => loaded$));
    if (!marks.includes(FOR_SAVED_PASSES)) return EMPTY;
    return this.savedPasses.getCachedBoardingPass().pipe(switchMap((saved) => (saved ? loaded$ : EMPTY)));
  }
}
