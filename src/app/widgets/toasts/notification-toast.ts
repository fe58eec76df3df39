import { ChangeDetectionStrategy, Component, DestroyRef, DOCUMENT, ElementRef, inject, ViewEncapsulation } from '@angular/core';
import { ToastNoAnimation } from 'ngx-toastr';
import type { ToastOverrides } from '../../platform/notifications/notification-service';
import { focusHeading } from '../../ui/header/focus-heading';
import { Toast } from './toast';
import { keepToastsInPlace } from './toast-place';
import { toastVariantOf } from './toast-variant';

/** How long a toast takes to slide out, as in its css. */
const TOAST_EXIT_DELAY_MS = 300;

const PAGE_OR_DIALOG = '.ion-page, ion-modal, cdk-dialog-container';

/** What had the focus before the traveller moved to the toasts. They may close several toasts before they return. */
let focusedBefore: HTMLElement | null = null;

/** One toast on screen. Decides how long it stays and how it leaves. */
@Component({
  selector: 'shared-notification-toast',
  imports: [Toast],
  changeDetection: ChangeDetectionStrategy.OnPush,
  encapsulation: ViewEncapsulation.None,
  host: {
    '[class.leaving]': 'isLeaving()',
    '(pointerenter)': 'isUnderMouse = $event.pointerType === "mouse"',
    '(focusin)': 'rememberFocus($event)',
    '(focusout)': 'isLeaving() || resetTimeout()',
  },
  template: `
    <shared-toast
      [variant]="variant"
      [message]="message()"
      [title]="title()"
      [closeButton]="options().closeButton"
      (dismissed)="remove()"
    />
  `,
  styleUrl: './notification-toast.css',
})
export class NotificationToast extends ToastNoAnimation<ToastOverrides['payload']> {
  protected readonly variant = toastVariantOf(this.toastPackage.toastType);
  protected isUnderMouse = false;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(keepToastsInPlace(inject(DOCUMENT)));
    const staysUntilDismissed = this.variant === 'error' && !this.options().payload?.autoDismissError;
    // The kit reads this right after it has created the toast, when it starts the time-out.
    if (staysUntilDismissed) this.options.update((options) => ({ ...options, disableTimeOut: true }));
  }

  isLeaving() {
    return this.state() === 'removed';
  }

  /** Only a mouse pauses a toast. A tap sends "mouseenter" too, but "mouseleave" comes only with the next tap elsewhere. */
  override stickAround() {
    if (this.isUnderMouse) super.stickAround();
  }

  /** A toast may appear under a resting mouse and then move to its place, so it begins its whole time again. */
  override delayedHideToast() {
    if (this.isUnderMouse && !this.isLeaving()) this.resetTimeout();
  }

  override resetTimeout() {
    if (!this.options().disableTimeOut && !this.hasFocus) super.resetTimeout();
  }

  override remove() {
    if (this.isLeaving()) return;
    clearTimeout(this.timeout);
    this.state.set('removed');
    this.returnFocus();
    this.timeout = this.timeoutsService.setTimeout(() => this.toastrService.remove(this.toastPackage.toastId), TOAST_EXIT_DELAY_MS);
  }

  protected rememberFocus({ relatedTarget }: FocusEvent) {
    super.stickAround();
    const before = relatedTarget as HTMLElement | null;
    if (!before?.closest('shared-notification-toast')) focusedBefore = before;
  }

  /** Must be called before the toast is gone. */
  returnFocus() {
    if (!this.hasFocus) return;
    // A second press on Enter must not press a button that the traveller has passed on the way to the toast.
    if (focusedBefore?.matches('button, a')) focusHeading(focusedBefore.closest(PAGE_OR_DIALOG)?.querySelector<HTMLElement>('h1, h2, h3'));
    else focusedBefore?.focus({ preventScroll: true });
  }

  private get hasFocus() {
    return this.host.contains(document.activeElement);
  }
}
