/*
 * Downloads a route map as text, reduces it with routeMapMarkup and keeps the result in a signal
 * that callers can read but not set.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, tap } from 'rxjs';
import { routeMapMarkup } from './route-map-markup';

/** Loads the drawing of the airline's routes. */
@Injectable({ providedIn: 'root' })
export class RouteMapService {
  private readonly http = inject(HttpClient);
  private readonly markup = signal('');
  /** External markup that must not be trusted. */
  readonly svgInteriorHtml = this.markup.asReadonly();

  retrieveAndParseRouteMap(url: string): Observable<void> {
    // Clears at the call, before anyone subscribes, so a failed request leaves an empty string.
    this.markup.set('');
    return this.http.get(url, { responseType: 'text' }).pipe(
      tap((svg) => this.markup.set(routeMapMarkup(svg))),
      map(() => undefined),
    );
  }
}
