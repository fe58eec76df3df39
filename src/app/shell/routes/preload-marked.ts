import { Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import type { Observable } from 'rxjs';
import { EMPTY } from 'rxjs';

/** Loads the pages marked `data: { preload: true }` after the first screen: without a network a browser could not load them any more. */
@Injectable({ providedIn: 'root' })
export class PreloadMarked implements PreloadingStrategy {
  preload(route: Route, load: () => Observable<unknown>) {
    return route.data?.['preload'] ? load() : EMPTY;
  }
}
