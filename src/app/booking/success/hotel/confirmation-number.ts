import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ClipboardService } from '../../../platform/device/clipboard-service';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { Copy } from '../../../ui/icons/copy';

/** A number to copy that the hotel will ask for. Reserves its space until the number is known. */
@Component({
  selector: 'app-confirmation-number',
  imports: [ButtonsTextLink, Copy],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-1 text-sm', '[class.invisible]': '!number()' },
  template: `
    <span class="text-muted">{{ label() }}:</span>
    <button type="button" sharedButtonsTextLink blendWithExistingStyles underline class="min-h-6" (click)="copyToClipboard()">
      {{ number() }}
    </button>
    <button
      type="button"
      class="relative flex size-6 items-center justify-center text-primary before:absolute before:-inset-2"
      [attr.aria-label]="copyLabel()"
      (click)="copyToClipboard()"
    >
      <shared-copy />
    </button>
  `,
})
export class ConfirmationNumber {
  private readonly clipboard = inject(ClipboardService);

  readonly label = input.required<string>();
  readonly copyLabel = input.required<string>();
  readonly number = input<string>();

  protected copyToClipboard() {
    const number = this.number();
    if (number) this.clipboard.copy(number);
  }
}
