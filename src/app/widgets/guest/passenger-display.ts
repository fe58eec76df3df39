/*
 * Joins two name parts into one line, adds the guest number if there is one, and picks the text
 * size by `compact`.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** A guest's name, with the page's own content below it. */
@Component({
  selector: 'ui-passenger-display',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center' },
  template: `
    <div class="ml-[7px] min-w-0">
      <p
        class="font-heading break-words whitespace-pre-wrap"
        [class]="compact() ? 'text-base leading-5 font-semibold text-ink-navy' : 'text-xl leading-9 font-bold text-gray-950'"
        [textContent]="name()"
      ></p>
      @if (guestNumber()) {
        <p class="text-sm leading-[1.0625rem] font-medium text-muted">Guest {{ guestNumber() }}</p>
      }
      <ng-content />
    </div>
  `,
})
export class PassengerDisplay {
  readonly firstName = input<string | null>('');
  readonly lastName = input<string | null>('');
  /**
   * The template tests this for truthiness, so 0 hides the line just as undefined does. Count
   * guests from 1.
   */
  readonly guestNumber = input<number>();
  /** For cards with several guests. */
  readonly compact = input(false, { transform: booleanAttribute });

  /**
   * A null part becomes empty text, so that the word "null" never appears in its place.
   */
  protected readonly name = computed(() => `${this.firstName() ?? ''} ${this.lastName() ?? ''}`);
}
