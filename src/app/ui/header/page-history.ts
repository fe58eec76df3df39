import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { EventType, Router } from '@angular/router';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

/**
 * The state of a navigation that leads from a summary to an earlier page, so that the traveller can correct something. The entry in the
 * history keeps it, also after a reload.
 */
export const CORRECTION = { isCorrection: true };

interface TabPage {
  stackId?: string;
  url: string;
}

/** The path of the previous page in the current tab. */
function pageBelow(outlet: IonRouterOutlet | null | undefined) {
  const { views, activeView } = (outlet?.['stackCtrl'] ?? { views: [] }) as unknown as { views: TabPage[]; activeView?: TabPage };
  return views.filter(({ stackId }) => stackId === activeView?.stackId).at(-2)?.url;
}

/** The address of a trip may also name one of its flights, which is on the same page. */
const pageAt = (url: string) => /^\/tabs\/my-trips\/trip\/[A-Z0-9]{6}\b/.exec(url)?.[0] ?? url;

/** Remembers the addresses of the pages that were visited since the app started, by their position in the browser's history. */
@Injectable({ providedIn: 'root' })
export class PageHistory {
  private readonly location = inject(Location);
  private readonly paths = new Map<number, string>();

  constructor() {
    const router = inject(Router);
    let last = { url: '', position: 0 };
    router.events.subscribe(({ type }) => {
      // The router skips a step between two visits of the same page.
      if (type !== EventType.NavigationEnd && type !== EventType.NavigationSkipped) return;
      const { url } = router;
      const { position } = this;
      this.paths.set(position, url.split(/[?#]/)[0]!);
      // The pages of a finished flow all lead to where it began. Going back passes over them instead of showing that page again and again.
      // If it began on the first page, one more step would leave the app.
      if (pageAt(url) === pageAt(last.url) && position < last.position && position) this.location.back();
      last = { url, position };
    });
  }

  /**
   * Whether going back stays in the app. Before its first page, the history has only another site, such as the login, or nothing. But the
   * page may have added steps of its own.
   */
  get hasPageBehind() {
    return this.position > 0 || !!this.state.stepsOnPage;
  }

  /**
   * Whether the back buttons, the app's and the phone's, go back in the history. Ionic's own `pop` adds the page below to the history again, so
   * the next press would return to the page just left.
   */
  leadsBack(outlet: IonRouterOutlet | null | undefined) {
    // Ionic shows the earlier visit of a page that is corrected again, and has dropped the summary that came after it.
    if (this.state.isCorrection || this.isStepOnPage) return true;
    const below = pageBelow(outlet);
    // A page that is no longer in the history belongs to a finished flow, and would only lead here again.
    return this.isBehind(below) || (!!below && !this.stepsBackTo(below) && this.position > 0);
  }

  isBehind(path: string | undefined) {
    return !!path && this.stepsBackTo(path) === 1;
  }

  /** The number of steps back to the latest visit of a page, or 0 if it isn't known to be behind this one. */
  stepsBackTo(path: string) {
    const { position } = this;
    for (let steps = 1; steps <= position; steps++) if (this.paths.get(position - steps) === path) return steps;
    return 0;
  }

  /** Whether going back stays on the page, and shows for example the flights of the day before. */
  private get isStepOnPage() {
    return this.isBehind(this.paths.get(this.position));
  }

  /** The router numbers the pages in the history, and the number survives a reload. */
  private get position() {
    return this.state.ɵrouterPageId ?? 0;
  }

  private get state() {
    return (this.location.getState() ?? {}) as { ɵrouterPageId?: number; stepsOnPage?: number; isCorrection?: boolean };
  }
}
