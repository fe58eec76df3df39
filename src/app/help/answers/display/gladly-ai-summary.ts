import { ChangeDetectionStrategy, Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { MarkdownPipe } from '../../../core/cms/markdown-pipe';
import { ButtonsTertiary } from '../../../ui/buttons/buttons-tertiary';
import { ChevronV2 } from '../../../ui/icons/chevron-v2';
import { GladlyAiDisclaimer } from '../entry/gladly-ai-disclaimer';
import { GladlyAiFeedback } from './gladly-ai-feedback';

/** The last row of a table that is still arriving, with the line below it. Until that line is complete, a table's head is plain text. */
const UNFINISHED_ROW = /(^|\n)\|[^\n]*(\n[|\s:-]*)?$/;

/** Shows an answer while it arrives. Once it is complete, the traveller can rate it. */
@Component({
  selector: 'shared-gladly-ai-summary',
  imports: [ButtonsTertiary, ChevronV2, GladlyAiDisclaimer, GladlyAiFeedback, MarkdownPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The styles must also apply to the HTML of the answer, which isn't part of this component's template.
  encapsulation: ViewEncapsulation.None,
  host: { class: 'flex max-w-[616px] flex-col gap-3' },
  template: `
    @if (showBackButton()) {
      <button type="button" sharedButtonsTertiary class="self-start" (click)="goBack.emit()">
        <shared-chevron-v2 [width]="20" [height]="20" color="#02397B" direction="left" /> Back to Search
      </button>
    }
    @if (showDisclaimer()) {
      <shared-gladly-ai-disclaimer />
    }
    <!-- The answer comes from outside. The innerHTML binding sanitises it. -->
    <div class="ai-answer" [innerHTML]="arrived() | markdown"></div>
    @if (!isStreaming()) {
      <shared-gladly-ai-feedback [multiTurn]="multiTurn()" (feedbackChange)="feedbackChange.emit($event)" />
    }
  `,
  styleUrl: './gladly-ai-summary.css',
})
export class GladlyAiSummary {
  readonly summary = input.required<string>();
  readonly isStreaming = input(false);
  readonly showBackButton = input(true);
  readonly showDisclaimer = input(true);
  readonly multiTurn = input(false);
  readonly feedbackChange = output<boolean | null>();
  readonly goBack = output();

  protected readonly arrived = computed(() => (this.isStreaming() ? this.summary().replace(UNFINISHED_ROW, '') : this.summary()));
}
