import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A row of a select in two lines: a city over its station, for example. The closed select shows the first. */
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
