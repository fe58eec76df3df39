import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A row of a searchable select: a city over its station, for example. */
@Component({
  selector: 'div[sharedFormSelectOptionV3]',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col' },
  template: `
    <span>{{ lineOne() }}</span>
    @if (lineTwo()) {
      <span class="text-sm font-normal whitespace-normal text-muted">{{ lineTwo() }}</span>
    }
  `,
})
export class FormSelectOptionV3 {
  readonly lineOne = input('Default Text');
  readonly lineTwo = input<string>();
}
