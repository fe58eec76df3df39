import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, untracked } from '@angular/core';

/** A field's error messages. Screen readers read them as soon as they appear, unless the traveller hasn't been in the field yet. */
@Component({
  selector: 'app-error-messages',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.role]': 'role()', class: 'block text-start empty:hidden text-[0.8125rem] leading-[1.125rem] text-danger' },
  template: `
    @for (message of messages(); track $index) {
      <p class="mt-1">{{ message }}</p>
    }
  `,
})
export class ErrorMessages {
  readonly messages = input.required<readonly string[]>();
  /**
   * When a whole form is checked, all its empty fields get a message at once. Only the first field gets the focus, and its message is read
   * with it.
   */
  readonly isUnvisited = input(false, { transform: booleanAttribute });

  private readonly text = computed(() => this.messages().join());
  /** Changes only together with the text. Otherwise the message would be read again when the traveller enters the field. */
  protected readonly role = computed(() => (this.text() && untracked(this.isUnvisited) ? null : 'alert'));
}
