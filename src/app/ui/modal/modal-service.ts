import { inject, Injectable, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ModalOptions } from '@ionic/angular';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { firstUse } from '../../platform/loading/first-use';
import { lazily } from '../../platform/loading/lazily';
import { ignoreSecondTap } from '../double-tap';

/** Ionic's settings, the modal's name in analytics, and a text that tells apart modals that share a component. */
export type ModalSettings = ModalOptions & { modalName?: string; text?: string };

/** A modal that somebody has asked for, but that isn't on screen yet. */
interface OpeningModal {
  settings: ModalSettings;
  modal: Promise<HTMLIonModalElement>;
}

/** Opens Ionic's modals, and reports to analytics which modals are shown and closed and which buttons are pressed. */
@Injectable({ providedIn: 'root' })
export class ModalService {
  private readonly injector = inject(Injector);
  private readonly analytics = inject(AnalyticsService, { optional: true });
  private opening: readonly OpeningModal[] = [];

  constructor() {
    // Loads the modal controller early, so that the traveller doesn't wait for it after a press.
    void firstUse.then(() => this.modals()).catch(() => undefined);
    // Modals show the member's trips, and would stay open in the other tabs. After a refused login, an alert may still explain what happened.
    inject(StoreService)
      .onLogOut$.pipe(takeUntilDestroyed())
      .subscribe((why) => void (why !== 'refused' && this.dismissAll()));
  }

  /** Creates a modal; the caller presents it. */
  createModalWithAnalyticsEvent(settings: ModalSettings) {
    return this.createOnce(settings, (modal) => this.report(modal, settings.modalName || 'modal-unspecified'));
  }

  /** Like `createModalWithAnalyticsEvent`, but without analytics, which can't be reached offline. */
  createModalOffline(settings: ModalSettings) {
    return this.createOnce(settings);
  }

  /** Closes all modals, starting with the topmost one. Stops if one refuses to close. */
  async dismissAll() {
    let refused: HTMLIonModalElement | undefined;
    for (let top = uppermost(); top && top !== refused; top = uppermost()) {
      refused = top;
      await top.dismiss();
    }
    return null;
  }

  /** Loads the modal controller. Callers use this in advance if their modal must open at once or without a network. */
  async modals() {
    const { ModalController } = await lazily(() => import('./modal-controller'));
    return this.injector.get(ModalController);
  }

  /** Until a modal is on screen, a second request for it gets the same one. Otherwise, a double tap would open it twice. */
  private createOnce(settings: ModalSettings, prepare?: (modal: HTMLIonModalElement) => void) {
    const same = this.opening.find(({ settings: { component, text } }) => component === settings.component && text === settings.text);
    if (same) return same.modal;
    const opening: OpeningModal = { settings, modal: this.create(settings) };
    this.opening = [...this.opening, opening];
    const forget = () => (this.opening = this.opening.filter((each) => each !== opening));
    opening.modal.then((modal) => {
      prepare?.(modal);
      modal.addEventListener('ionModalDidPresent', forget, { once: true });
      void modal.onDidDismiss().then(forget);
    }, forget);
    return opening.modal;
  }

  private async create(settings: ModalSettings) {
    const modal = await (await this.modals()).create(settings);
    modal.addEventListener('ionModalWillPresent', () => nameByHeading(modal), { once: true });
    modal.addEventListener('ionModalWillPresent', () => ignoreSecondTap(modal), { once: true });
    return modal;
  }

  private report(modal: HTMLIonModalElement, name: string) {
    let wasClicked = false;
    const sendClick = (label: string) => this.analytics?.sendClickEvent(`${name}:${label}`, 'track_click');
    const reportPress = (button: Element) => {
      wasClicked = true;
      sendClick(labelOf(button));
    };
    const reportView = () => {
      this.analytics?.sendModalViewEvent(name);
      modal
        .querySelectorAll('button:not(#ti-close-modal-button), ion-button')
        .forEach((button) => button.addEventListener('click', () => reportPress(button)));
    };
    modal.addEventListener('ionModalDidPresent', reportView, { once: true });
    void modal.onDidDismiss().then(({ data }) => {
      if (!wasClicked && !data) sendClick('X');
    });
  }
}

/** Doesn't use the modal controller, which may not have loaded before the connection was lost. */
const uppermost = () =>
  [...document.querySelectorAll<HTMLIonModalElement>('ion-modal:not(.overlay-hidden)')]
    .filter(({ overlayIndex }) => overlayIndex > 0)
    .at(-1);

/** Ionic gives a modal the role of a dialog, but no name, and its shadow root can't refer to the heading by id. */
function nameByHeading(modal: HTMLIonModalElement) {
  const heading = modal.querySelector('h1, h2, h3, [header-content]')?.textContent.trim();
  if (heading) modal.shadowRoot?.querySelector('[role=dialog]:not([aria-label])')?.setAttribute('aria-label', heading);
}

function labelOf(button: Element) {
  const tag = button.getAttribute('data-ga');
  if (tag === 'payment-info') return 'stored-payment';
  return tag || ` ${button.textContent.trim() || 'unnamed-button'}`;
}
