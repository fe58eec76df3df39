import { DialogRef } from '@angular/cdk/dialog';
import type { DoCheck } from '@angular/core';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { DOUBLE_TAP } from '../double-tap';
import { XMarkIcon } from '../icons/x-mark-icon';

/** How a dialog looks on a phone: a card, or full screen below 640 px ("full") or 768 px ("full-medium"). */
export type PhoneLayout = 'card' | 'full' | 'full-medium';

const leaving: KeyframeAnimationOptions = { duration: 200, easing: 'ease-in', fill: 'forwards' };

/** The frame of all card dialogs: the dimmed background, the white card and the close button. */
@Component({
  selector: 'shared-base-modal',
  imports: [XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'block',
    '(pointerdown)': 'press($event)',
    '(pointerup)': 'release($event)',
    // Closes on the click, not on the release. Otherwise the click that follows would press something below the dialog.
    '(click)': 'closeFromOutside()',
  },
  template: `
    <div
      class="stage"
      [class.full]="mobile() === 'full'"
      [class.full-medium]="mobile() === 'full-medium'"
      [class.spaced]="!hasOwnPadding()"
      [class]="containerClasses().join(' ')"
    >
      <div #frame class="frame">
        @if (closeButton() && !locked()) {
          <button
            type="button"
            id="modal-close-btn"
            aria-label="Close"
            class="absolute z-10 flex size-7 items-center justify-center rounded-full text-muted before:absolute before:-inset-2 hover:text-ink"
            [class]="placement()"
            [class.max-md:hidden]="closeButtonMobileOnly()"
            (mousedown)="$event.preventDefault()"
            (click)="dialog.close()"
          >
            <shared-x-mark-icon class="pointer-events-none" />
          </button>
        }
        <div class="card" [class]="extraClasses().join(' ')"><ng-content /></div>
      </div>
    </div>
  `,
  styleUrl: './base-modal.css',
})
export class BaseModal implements DoCheck {
  protected readonly dialog = inject<DialogRef>(DialogRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly prefersReducedMotion = inject(PREFERS_REDUCED_MOTION);

  readonly closeButton = input(true, { transform: booleanAttribute });
  readonly offSetButton = input(false, { transform: booleanAttribute });
  readonly disableClose = input(false, { transform: booleanAttribute });
  /** Despite its name, this hides the close button on screens narrower than 768 px. */
  readonly closeButtonMobileOnly = input(false, { transform: booleanAttribute });
  readonly mobile = input<PhoneLayout>('card');
  readonly extraClasses = input<readonly string[]>([]);
  /** Position classes that replace the close button's usual corner. */
  readonly closeButtonClasses = input<readonly string[]>([]);
  readonly containerClasses = input<readonly string[]>(['h-full']);

  private readonly frame = viewChild.required<ElementRef<HTMLElement>>('frame');

  protected readonly locked = signal(false);
  private readonly openedAt = performance.now();
  private pressedOutside = false;
  private closing = false;

  protected readonly hasOwnPadding = computed(() => /(^| )p-/.test(this.containerClasses().join(' ')));
  protected readonly placement = computed(
    () => this.closeButtonClasses().join(' ') || (this.offSetButton() ? 'right-3 top-2' : 'right-4 top-4'),
  );

  constructor() {
    const close = this.dialog.close.bind(this.dialog);
    this.dialog.close = (result, options) => {
      // Escape and the back button close with this origin. Code can always close the dialog, even a locked one.
      const isKeyPress = options?.focusOrigin === 'keyboard';
      if (this.closing || (isKeyPress && this.isLocked())) return;
      this.closing = true;
      const end = () => close(result, options);
      if (this.canMove()) this.leave().then(end, end);
      else end();
    };
  }

  /** The CDK keeps the lock in plain fields, not in signals, and the content may change it at any time. */
  ngDoCheck() {
    this.locked.set(this.isLocked());
  }

  protected press(event: Event) {
    // Compares the time of the press itself, because a slow phone reports it late.
    const isDoubleTap = event.timeStamp - this.openedAt < DOUBLE_TAP;
    this.pressedOutside = !isDoubleTap && !this.isLocked() && this.isOutside(event);
  }

  protected release(event: Event) {
    this.pressedOutside &&= this.isOutside(event);
  }

  protected closeFromOutside() {
    if (this.pressedOutside) this.dialog.close();
    this.pressedOutside = false;
  }

  private isOutside({ target }: Event) {
    return !this.frame().nativeElement.contains(target as Node);
  }

  private isLocked() {
    return this.disableClose() || !!this.dialog.disableClose || !!this.dialog.config.disableClose;
  }

  /** A browser tab in the background draws no frames, so the animation would never end. */
  private canMove() {
    return 'animate' in this.host && this.host.isConnected && !document.hidden && !this.prefersReducedMotion;
  }

  private leave() {
    const card = this.frame().nativeElement;
    // Keeps a second tap from pressing the dialog's button again, or something below the dialog.
    card.inert = true;
    card.animate({ transform: 'translateY(4px) scale(0.95)' }, leaving);
    return this.host.animate({ opacity: 0 }, leaving).finished;
  }
}
