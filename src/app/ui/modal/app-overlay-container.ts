import { OverlayContainer } from '@angular/cdk/overlay';
import { Injectable } from '@angular/core';
import { levelOf, topLevel } from './overlay-order';

/**
 * Holds dialogs and panels in storeys between the phone kit's overlays, so that what opens last lies on top:
 * an alert above a dialog, a select's panel above the alert.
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

  /** An empty storey is lifted before a new one is built: panels that open again come back to theirs. */
  private openStorey() {
    const storey = this.storeys.find((each) => !each.childElementCount) ?? this.addStorey();
    // Among equals the later one lies on top.
    storey.style.zIndex = `${topLevel()}`;
    (document.querySelector('ion-app') ?? document.body).append(storey);
    // A dialog that opened in another storey may have hidden this one.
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
