import { afterEveryRender, ChangeDetectionStrategy, Component, ElementRef, inject, linkedSignal, signal } from '@angular/core';
import { formElement, labelOf } from '../../ui/form-field/describe';

/** More names would be a second form to read. */
const MOST_NAMES = 4;

function listOf(fields: readonly string[]) {
  if (fields.length <= MOST_NAMES) return fields.join(', ');
  const named = fields.slice(0, MOST_NAMES - 1);
  return `${named.join(', ')} and ${fields.length - named.length} more`;
}

/** Tells why a step can't be saved yet, by the labels of the card's fields that are empty or wrong. */
@Component({
  selector: 'app-still-needed',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-sm text-balance text-muted empty:hidden' },
  template: `
    @if (longest(); as longest) {
      <!-- Keeps the height of the longest text so far. Otherwise the buttons would move when the traveller fills in a field. -->
      <p
        class="grid *:[grid-area:1/1] after:invisible after:[grid-area:1/1] after:content-[attr(data-longest)]"
        [attr.data-longest]="longest"
      >
        <span>{{ text() }}</span>
      </p>
    }
  `,
})
export class StillNeeded {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly text = signal('');
  protected readonly longest = linkedSignal<string, string>({
    source: this.text,
    computation: (text, before) => (before && before.value.length > text.length ? before.value : text),
  });

  constructor() {
    afterEveryRender({ read: () => this.text.set(this.read()) });
  }

  private read() {
    const controls = this.element.closest('.card')?.querySelectorAll<HTMLElement>('.ng-invalid:not(form)') ?? [];
    const fields = [...controls].map((control) => labelOf(formElement(control) ?? control));
    return fields.length ? `Still needed: ${listOf(fields)}` : '';
  }
}
