import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TOAST_VARIANT_CLASSES, toastVariantOf } from './toast-variant';

/** The box of a toast. Its texts come from services and are shown as plain text. */
@Component({
  selector: 'shared-toast',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <div
      class="relative flex min-h-14 flex-col justify-center gap-1 rounded-xl border-3 px-3.5 py-2 text-sm shadow-card"
      [class]="look()"
      [class.pr-14]="closeButton()"
      [attr.role]="isError() ? 'alert' : 'status'"
      [attr.aria-live]="isError() ? 'assertive' : 'polite'"
    >
      @if (title()) {
        <p class="font-heading font-bold wrap-anywhere">{{ title() }}</p>
      }
      @if (message()) {
        <p class="font-semibold wrap-anywhere">{{ message() }}</p>
      }
      @if (closeButton()) {
        <button
          type="button"
          class="absolute right-1 top-[3px] grid size-11 place-items-center rounded-lg"
          aria-label="Dismiss notification"
          (click)="dismiss($event)"
        >
          <!-- Drawn here, since the icon library would bring every icon of the app to the first screen. -->
          <svg
            width="16"
            height="16"
            viewBox="0 0 16 16"
            fill="none"
            stroke="currentColor"
            stroke-width="2"
            stroke-linecap="round"
            aria-hidden="true"
          >
            <path d="m4 4 8 8m0-8-8 8" />
          </svg>
        </button>
      }
    </div>
  `,
})
export class Toast {
  readonly variant = input<string>('info');
  readonly message = input('');
  readonly title = input('');
  readonly closeButton = input(true);
  readonly dismissed = output();

  protected readonly look = computed(() => TOAST_VARIANT_CLASSES[toastVariantOf(this.variant())]);
  protected readonly isError = computed(() => this.variant() === 'error');

  /** Keeps the press from the toast below the button. */
  protected dismiss(press: Event) {
    press.stopPropagation();
    this.dismissed.emit();
  }
}
