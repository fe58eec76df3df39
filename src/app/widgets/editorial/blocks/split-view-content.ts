import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { EyebrowText } from './eyebrow-text';
import type { SplitViewText } from './split-view-configuration';

/** The half of a split view with the text: a title, and the element's content below it. */
@Component({
  selector: 'shared-split-view-content',
  imports: [EyebrowText],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col items-start justify-center' },
  template: `
    @if (content().eyebrowText; as text) {
      <shared-eyebrow-text class="mb-2">{{ text }}</shared-eyebrow-text>
    }
    @if (content().headerText; as text) {
      <h3 class="mb-3 text-lg leading-6 text-balance">{{ text }}</h3>
    }
    <ng-content />
  `,
})
export class SplitViewContent {
  readonly content = input.required<SplitViewText>();
}
