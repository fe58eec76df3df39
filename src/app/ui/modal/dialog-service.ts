import type { DialogConfig, DialogRef } from '@angular/cdk/dialog';
// eslint-disable-next-line @typescript-eslint/no-restricted-imports
import { Dialog } from '@angular/cdk/dialog';
import type { ComponentType } from '@angular/cdk/portal';
import type { TemplateRef, Type } from '@angular/core';
import {
  createEnvironmentInjector,
  DestroyRef,
  EnvironmentInjector,
  inject,
  Injectable,
  reflectComponentType,
  runInInjectionContext,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Platform } from '@ionic/angular/platform';
import { asapScheduler, delay, fromEvent, merge, observeOn } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { ignoreSecondTap } from '../double-tap';
import { focusTitleIfLost } from '../header/focus-heading';
import { BackPriority } from './back-priority';
import { hideCoveredPages, isCovered, overlayAround } from './overlay-order';
import { overlaySettings } from './overlay-settings';
import { OverlayStep } from './overlay-step';

/** The CDK's settings, and the dialog's name in analytics. */
export type DialogSettings<D, R, C> = DialogConfig<D, DialogRef<R, C>> & { title?: string };

/** The id of the heading that names a dialog. */
export const TITLE_ID = 'modal-title';

/** Opens the app's card dialogs, and reports to analytics which dialogs are opened and which buttons are pressed. */
@Injectable({ providedIn: 'root', useFactory: createDialogService })
export class DialogService extends Dialog {
  private readonly analytics = inject(AnalyticsService, { optional: true });
  private readonly platform = inject(Platform);
  private readonly step = inject(OverlayStep);
  private readonly lifetime = inject(DestroyRef);
  private furtherTitles = 0;

  constructor() {
    super();
    // Both the CDK and Ionic hide the pages from screen readers, and each shows them again even if the other still has an overlay open.
    merge(this.afterAllClosed, fromEvent(document, 'didDismiss'))
      .pipe(observeOn(asapScheduler), takeUntilDestroyed())
      .subscribe(hideCoveredPages);
    // Dialogs show the member's trips, cards and companions, and would stay open over the next page.
    inject(StoreService)
      .onLogOut$.pipe(takeUntilDestroyed())
      .subscribe(() => this.closeAll());
  }

  override open<R = unknown, D = unknown, C = unknown>(
    content: ComponentType<C> | TemplateRef<C>,
    { title, ...config }: DialogSettings<D, R, C> = {},
  ): DialogRef<R, C> {
    const ref = super.open<R, D, C>(content as ComponentType<C>, {
      closeOnNavigation: false,
      // The dialog's own frame dims the page.
      backdropClass: 'cdk-overlay-transparent-backdrop',
      ...config,
      role: config.role ?? 'dialog',
      ariaLabelledBy: config.ariaLabelledBy ?? this.freeTitleId(),
    });
    ignoreSecondTap(ref.overlayRef.overlayElement);
    this.letBackClose(ref);
    this.step.add();
    // The element that opened the dialog often disappears at the next rendering, so this waits a moment.
    ref.closed.pipe(delay(100), takeUntilDestroyed(this.lifetime)).subscribe(() => this.keepFocusInReach());
    this.report(ref, title || nameOf(content));
    return ref;
  }

  /** Two open dialogs need different heading ids. */
  private freeTitleId() {
    const isTaken = this.openDialogs.some((dialog) => dialog.config.ariaLabelledBy === TITLE_ID);
    return isTaken ? `${TITLE_ID}-${++this.furtherTitles}` : TITLE_ID;
  }

  /**
   * The CDK returns the focus to the element that had it before. That may be below another dialog or gone by now, and there is none if the
   * dialog has opened by itself.
   */
  private keepFocusInReach() {
    const { activeElement } = document;
    if (activeElement && overlayAround(activeElement)) return;
    const dialog = this.openDialogs.at(-1)?.overlayRef.overlayElement;
    if (dialog) dialog.querySelector<HTMLElement>('cdk-dialog-container')?.focus();
    else focusTitleIfLost();
  }

  /** Lets only the topmost dialog react to Escape and the phone's back button, even if it can't be closed. */
  private letBackClose<R, C>(ref: DialogRef<R, C>) {
    const pane = ref.overlayRef.overlayElement;
    ref.overlayRef.getConfig().eventPredicate = (event) => !event.defaultPrevented && !isCovered(pane);
    ref.keydownEvents.subscribe((event) => {
      if (event.key === 'Escape') event.preventDefault();
    });
    const backButton = this.platform.backButton.subscribeWithPriority(BackPriority.Dialogs, (next) => {
      if (isCovered(pane)) next();
      else if (!ref.disableClose) ref.close(undefined, { focusOrigin: 'keyboard' });
    });
    ref.closed.subscribe(() => backButton.unsubscribe());
  }

  private report<R, C>(ref: DialogRef<R, C>, name: string) {
    ref.overlayRef.overlayElement.addEventListener('click', ({ target }) => {
      if (!(target instanceof Element)) return;
      const isCloseIcon = target.matches('#close-modal-icon, #close-modal-icon > *');
      const label = target.matches('button, ion-button') ? target.textContent.trim() || 'X' : isCloseIcon && 'X';
      if (label) this.analytics?.sendClickEvent(`${name}:${label}`, 'click');
    });
    this.analytics?.sendModalViewEvent(name);
  }
}

function createDialogService() {
  const injector = createEnvironmentInjector(overlaySettings, inject(EnvironmentInjector));
  inject(DestroyRef).onDestroy(() => injector.destroy());
  return runInInjectionContext(injector, () => new DialogService());
}

/** Uses the selector, because the optimised build changes class names: "shared-add-trip-modal" becomes "addTripModal". */
function nameOf(content: Type<unknown> | TemplateRef<unknown>) {
  if (typeof content !== 'function') return 'template';
  const words = reflectComponentType(content)?.selector.replace(/^(app|shared|ui|booking-mobile)-/, '') ?? '';
  return words.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase());
}
