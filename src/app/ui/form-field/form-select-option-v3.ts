import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A select option with two lines, for example a city and its station. The closed select shows only the first. */
@Component({
  selector: 'div[sharedFormSelectOptionV3]',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col' },
  template: `
    <span data-first-line>{{ lineOne() }}</span>
    @if (lineTwo()) {
      <span class="text-sm font-normal whitespace-normal text-muted">{{ lineTwo() }}</span>
    }
  `,
})
export class FormSelectOptionV3 {
  readonly lineOne = input('Default Text');
  readonly lineTwo = input<string>();
}
