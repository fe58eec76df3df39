import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Shown when a member has saved nothing yet. The content is an icon. */
@Component({
  selector: 'app-empty-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col items-center gap-2 py-4 text-center' },
  template: `
    <span class="text-primary" aria-hidden="true"><ng-content /></span>
    <h3 class="text-base">{{ heading() }}</h3>
    <p class="max-w-md text-sm text-muted">{{ text() }}</p>
  `,
})
export class EmptyList {
  readonly heading = input.required<string>();
  readonly text = input.required<string>();
}
