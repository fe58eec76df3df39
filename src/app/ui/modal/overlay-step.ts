import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { EventType, Router } from '@angular/router';
import { PageHistory } from '../header/page-history';
import { isPageCovered } from './overlay-order';

/** Marks the entry in its state. */
interface StepState {
  isForOverlay?: boolean;
}

/**
 * On the first page of a visit, there is no page that the app could keep the traveller from going back to: Back would leave the site although
 * a dialog or a list is open. So whatever opens there adds an entry to the history, and going back from that entry closes it.
 */
@Injectable({ providedIn: 'root' })
export class OverlayStep {
  private readonly location = inject(Location);
  private readonly history = inject(PageHistory);
  private readonly router = inject(Router);
  /** Whether the browser is at such an entry. */
  private isAdded = !!this.state.isForOverlay;

  constructor() {
    this.router.events.subscribe(({ type }) => {
      if (type === EventType.NavigationEnd) this.isAdded = !!this.state.isForOverlay;
    });
    this.location.subscribe(() => {
      const wasAdded = this.isAdded;
      this.isAdded = !!this.state.isForOverlay;
      if (!wasAdded || this.isAdded || !this.location.isCurrentPathEqualTo(this.router.url)) return;
      // What was open may have been closed in another way. Going back would then seem to do nothing, so this leaves the page.
      if (!isPageCovered()) return this.location.back();
      document.dispatchEvent(new Event('backbutton'));
    });
  }

  add() {
    if (this.isAdded || this.history.hasPageBehind) return;
    this.isAdded = true;
    // Keeps the router's own state in the new entry, so that the router treats it as the same page.
    this.location.go(this.location.path(true), '', { ...this.state, isForOverlay: true });
  }

  private get state() {
    return (this.location.getState() ?? {}) as StepState;
  }
}
