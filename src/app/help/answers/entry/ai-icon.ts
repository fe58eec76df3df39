import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Three sparkles, which mark text written by a machine. */
@Component({
  selector: 'shared-ai-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex size-5 flex-none' },
  template: `
    <svg viewBox="0 0 20 20" width="100%" height="100%" aria-hidden="true">
      <path
        fill="currentColor"
        d="M8 3.500q.9 5.100 6 6-5.100.9-6 6-.9-5.100-6-6 5.100-.9 6-6zM15.500 1q.4 2.100 2.500 2.500-2.100.4-2.500 2.500-.4-2.100-2.500-2.500 2.100-.4 2.500-2.500zM15.500 13q.5 2.500 3 3-2.500.5-3 3-.5-2.500-3-3 2.500-.5 3-3z"
      />
    </svg>
  `,
})
export class AiIcon {}
