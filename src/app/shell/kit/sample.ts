import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** One state of a control, under its name. */
@Component({
  selector: 'app-sample',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'mb-5 block' },
  template: `
    <h3 class="mb-2 font-sans text-xs font-normal text-muted">{{ name() }}</h3>
    <ng-content />
  `,
})
export class Sample {
  readonly name = input.required<string>();
}
