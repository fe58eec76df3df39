import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { EventType, Router } from '@angular/router';

/** Knows the pages behind the one shown in the browser's history, as far as they were visited since the app started. */
@Injectable({ providedIn: 'root' })
export class PageHistory {
  private readonly location = inject(Location);
  private readonly paths = new Map<number, string>();

  constructor() {
    inject(Router).events.subscribe((event) => {
      if (event.type === EventType.NavigationEnd) this.paths.set(this.position, event.urlAfterRedirects.split(/[?#]/)[0]!);
    });
  }

  /** Behind the app's first page lies another site, such as that of the login, or nothing, unless the page has steps of its own. */
  get hasPageBehind() {
    return this.position > 0 || !!this.state.stepsOnPage;
  }

  isBehind(path: string | undefined) {
    return !!path && this.paths.get(this.position - 1) === path;
  }

  /** The router counts the pages that it puts into the history, and the count outlives a reload. */
  private get position() {
    return this.state.ɵrouterPageId ?? 0;
  }

  private get state() {
    return (this.location.getState() ?? {}) as { ɵrouterPageId?: number; stepsOnPage?: number };
  }
}
