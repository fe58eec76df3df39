import { OverlayContainer } from '@angular/cdk/overlay';
import { Injectable } from '@angular/core';
import { levelOf, topLevel } from './overlay-order';

/**
 * Puts dialogs and panels into several containers between Ionic's overlays, so that whatever opens last is on top: an alert above a dialog,
 * a select's list above the alert.
 */
@Injectable({ providedIn: 'root' })
export class AppOverlayContainer extends OverlayContainer {
  private readonly storeys: HTMLElement[] = [];

  override getContainerElement() {
    this._loadStyles();
    const storey = this._containerElement;
    return storey?.isConnected && levelOf(storey) >= topLevel() ? storey : this.openStorey();
  }

  override ngOnDestroy() {
    this.storeys.forEach((storey) => storey.remove());
  }

  /** Moves an empty container to the top before it creates a new one, because a panel that opens again returns to its old container. */
  private openStorey() {
    const storey = this.storeys.find((each) => !each.childElementCount) ?? this.addStorey();
    // With equal z-indexes, the container that was added last is on top.
    storey.style.zIndex = `${topLevel()}`;
    (document.querySelector('ion-app') ?? document.body).append(storey);
    // A dialog in another container may have hidden this one from screen readers.
    storey.removeAttribute('aria-hidden');
    return (this._containerElement = storey);
  }

  private addStorey() {
    const storey = document.createElement('div');
    storey.className = 'cdk-overlay-container';
    this.storeys.push(storey);
    return storey;
  }
}
