import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A rosette with a check mark and two ribbon tails. */
@Component({
  selector: 'shared-my-rewards',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-6' },
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <path
          d="M12 2.5 14 4l2.5-.2.7 2.4 2 1.5-.9 2.3.9 2.3-2 1.5-.7 2.4L14 16l-2 1.5L10 16l-2.5.2-.7-2.4-2-1.5.9-2.3-.9-2.3 2-1.5.7-2.4L10 4zM9.3 10l1.9 1.9L14.8 8M8 16.5V22l4-2 4 2v-5.5"
        />
      </g>
    </svg>
  `,
})
export class MyRewards {}
