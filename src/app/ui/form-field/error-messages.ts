import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A field's error messages. Screen readers read them as soon as they appear. */
@Component({
  selector: 'app-error-messages',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'alert', class: 'block text-start empty:hidden text-[13px] leading-[18px] text-danger' },
  template: `
    @for (message of messages(); track $index) {
      <p class="mt-1">{{ message }}</p>
    }
  `,
})
export class ErrorMessages {
  readonly messages = input.required<readonly string[]>();
}
