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

/** The frame of a full modal: a coloured band with its heading, a body that begins on the band, and buttons pinned to the bottom. */
@Component({
  selector: 'booking-mobile-modal-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'flex h-full flex-col overflow-y-auto',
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
      class="z-10 mt-auto pb-[env(safe-area-inset-bottom)] empty:hidden"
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
  /** The body is pulled up by as much. */
  readonly headerBottomPadding = input(90, { transform: numberAttribute });
  readonly headerXPadding = input(16, { transform: numberAttribute });
  readonly bodyTopPadding = input(0, { transform: numberAttribute });
  /** Lets the band go under in the page's ground. */
  readonly noHeader = input(false, { transform: booleanAttribute });
  readonly customIcon = input<string>();
  readonly iconSize = input<'sm' | 'md' | 'lg'>('md');
  readonly whiteBackground = input(false, { transform: booleanAttribute });

  readonly modalCancelled = output();

  /** Pinned above the keyboard, the buttons would cover the field that is typed in. */
  protected readonly isKeyboardShown = signal(false);
  protected readonly iconClass = computed(() => ({ sm: 'size-6', md: 'size-10', lg: 'size-15' })[this.iconSize()]);
  protected readonly band = computed(() => (this.whiteBackground() ? 'bg-white' : this.noHeader() ? 'bg-ground' : 'bg-sky-blue-100'));

  constructor() {
    holdBackButton(() => !this.allowClose());
  }

  /** Tells the host first: one that shows this frame in a dialog, not in a modal, closes that itself. */
  close() {
    this.modalCancelled.emit();
    void this.host.closest('ion-modal')?.dismiss();
  }
}
