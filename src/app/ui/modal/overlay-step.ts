import { Location } from '@angular/common';
import { afterNextRender, inject, Injectable, Injector } from '@angular/core';
import { EventType, Router } from '@angular/router';
import { PageHistory } from '../header/page-history';
import { isPageCovered } from './overlay-order';

/** The state of an entry in the history. An entry for an overlay has the same page number as the page below it, even after a reload. */
interface StepState {
  isForOverlay?: boolean;
  ɵrouterPageId?: number;
}

/**
 * On the first page of a visit, Back would leave the site although a dialog or a list is open. So whatever opens there adds an entry to the
 * history, and going back from that entry closes it.
 */
@Injectable({ providedIn: 'root' })
export class OverlayStep {
  private readonly location = inject(Location);
  private readonly history = inject(PageHistory);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  /** The state of the entry that the browser is at. */
  private entry = this.state;

  constructor() {
    this.router.events.subscribe(({ type }) => {
      if (type === EventType.NavigationEnd) this.entry = this.state;
    });
    this.location.subscribe(() => {
      const left = this.entry;
      this.entry = this.state;
      // The router also passes such an entry when it returns to a page that the traveller has decided not to leave.
      const hasLeftOverlay = left.isForOverlay && !this.entry.isForOverlay && left.ɵrouterPageId === this.entry.ɵrouterPageId;
      if (!hasLeftOverlay || !this.location.isCurrentPathEqualTo(this.router.url)) return;
      // What was open may have been closed in another way. Going back would then seem to do nothing, so this leaves the page.
      if (!isPageCovered()) return this.location.back();
      document.dispatchEvent(new Event('backbutton'));
      // Perhaps only a list has closed, and the dialog around it needs an entry of its own.
      afterNextRender(() => isPageCovered() && this.add(), { injector: this.injector });
    });
  }

  add() {
    // A dialog that asks whether to leave opens while the router is going back. A new entry would confuse it.
    if (this.entry.isForOverlay || this.history.hasPageBehind || this.router.currentNavigation()) return;
    // Keeps the router's own state in the new entry, so that the router treats it as the same page.
    this.entry = { ...this.state, isForOverlay: true };
    this.location.go(this.location.path(true), '', this.entry);
  }

  private get state() {
    return (this.location.getState() ?? {}) as StepState;
  }
}
