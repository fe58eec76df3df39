import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  numberAttribute,
  output,
  signal,
} from '@angular/core';
import { holdBackButton } from './hold-back-button';

/** The frame of a full-screen modal: a coloured band with the heading, content that starts on the band, and buttons fixed to the bottom. */
@Component({
  selector: 'booking-mobile-modal-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    // Keeps a focused element from being hidden behind the pinned buttons. The buttons themselves make up for it, or the page would jump.
    class: 'flex h-full scroll-pb-24 flex-col overflow-y-auto',
    '[class.bg-white]': 'whiteBackground()',
    '(window:keyboardWillShow)': 'isKeyboardShown.set(true)',
    '(window:keyboardDidHide)': 'isKeyboardShown.set(false)',
  },
  template: `
    <header
      class="shrink-0"
      [class]="band()"
      [style.border-bottom-left-radius.px]="borderRadius()"
      [style.border-bottom-right-radius.px]="borderRadius()"
    >
      @if (allowClose()) {
        <div class="flex justify-end p-2">
          <button type="button" id="ti-close-modal-button" aria-label="Close" class="min-h-11 min-w-11 p-0.5" (click)="close()">
            <img class="mx-auto" [class]="iconClass()" [src]="customIcon() || '/assets/icons/close-modal.svg'" alt="" />
          </button>
        </div>
      }
      <div
        class="font-heading font-semibold text-ink-navy"
        [style.padding-top.px]="headerTopPadding()"
        [style.padding-bottom.px]="headerBottomPadding()"
        [style.padding-inline.px]="headerXPadding()"
      >
        <ng-content select="[header-content]" />
      </div>
    </header>
    <div class="relative shrink-0" [style.margin-top.px]="bodyTopPadding() - headerBottomPadding()">
      <ng-content select="[body-content]" />
    </div>
    <footer
      class="toasts-above z-10 mt-auto **:-scroll-mb-24 pb-[env(safe-area-inset-bottom)] empty:hidden"
      [class]="whiteBackground() ? 'bg-white' : 'bg-ground'"
      [class.sticky]="!isKeyboardShown()"
      [class.bottom-0]="!isKeyboardShown()"
    >
      <ng-content select="[footer-content]" />
    </footer>
  `,
  styles: `
    :host {
      border-top: env(safe-area-inset-top) solid var(--color-status);
    }
  `,
})
export class ModalLayout {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly allowClose = input(true, { transform: booleanAttribute });
  readonly borderRadius = input(50, { transform: numberAttribute });
  readonly headerTopPadding = input(16, { transform: numberAttribute });
  /** The content is moved up by the same amount, so that it overlaps the band. */
  readonly headerBottomPadding = input(90, { transform: numberAttribute });
  readonly headerXPadding = input(16, { transform: numberAttribute });
  readonly bodyTopPadding = input(0, { transform: numberAttribute });
  /** Gives the band the colour of the page, so that it can't be seen. */
  readonly noHeader = input(false, { transform: booleanAttribute });
  readonly customIcon = input<string>();
  readonly iconSize = input<'sm' | 'md' | 'lg'>('md');
  readonly whiteBackground = input(false, { transform: booleanAttribute });

  readonly modalCancelled = output();

  /** While the keyboard is open, pinned buttons would cover the field that the traveller is typing in. */
  protected readonly isKeyboardShown = signal(false);
  protected readonly iconClass = computed(() => ({ sm: 'size-6', md: 'size-10', lg: 'size-15' })[this.iconSize()]);
  protected readonly band = computed(() => (this.whiteBackground() ? 'bg-white' : this.noHeader() ? 'bg-ground' : 'bg-sky-blue-100'));

  constructor() {
    holdBackButton(() => !this.allowClose());
  }

  /** Emits first, because a host that shows this frame in a dialog instead of a modal has to close that itself. */
  close() {
    this.modalCancelled.emit();
    void this.host.closest('ion-modal')?.dismiss();
  }
}
