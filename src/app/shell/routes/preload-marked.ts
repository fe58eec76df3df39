import { inject, Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, switchMap, timer } from 'rxjs';

/**
 * Loads the pages marked `data: { preload: true }` after the first screen: without a network a browser could not load them any more.
 * A page marked with the address of the one before it is loaded while the traveller reads that one.
 */
@Injectable({ providedIn: 'root' })
export class PreloadMarked implements PreloadingStrategy {
  private readonly router = inject(Router);

  preload(route: Route, load: () => Observable<unknown>) {
    const mark = route.data?.['preload'] as boolean | string | undefined;
    // One that fails would end the preloading of all others.
    const loaded$ = defer(load).pipe(catchError(() => EMPTY));
    if (mark === true) return loaded$;
    const [address] = this.router.url.split('?');
    // What the page before asks for itself goes first.
    return mark === address ? timer(1000).pipe(switchMap(() => loaded$)) : EMPTY;
  }
}
