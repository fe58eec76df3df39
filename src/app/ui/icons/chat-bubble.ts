import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A speech bubble. */
@Component({
  selector: 'shared-chat-bubble',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center' },
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%">
      <path
        fill="none"
        stroke="currentColor"
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M5 4h14a2.5 2.5 0 0 1 2.5 2.5v8A2.5 2.5 0 0 1 19 17h-9l-4 3.5V17H5a2.5 2.5 0 0 1-2.5-2.5v-8A2.5 2.5 0 0 1 5 4z"
      />
    </svg>
  `,
})
export class ChatBubble {}
