import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** What is wrong with a field, read out as soon as it appears. */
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
