import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AiIcon } from './ai-icon';

/** Says above an answer that it was written by a machine. */
@Component({
  selector: 'shared-gladly-ai-disclaimer',
  imports: [AiIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-2 text-sm font-semibold text-ink-navy' },
  template: `<shared-ai-icon class="text-[#FF527B]" /> AI-Generated Response`,
})
export class GladlyAiDisclaimer {}
