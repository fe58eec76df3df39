import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A white tick. The caller provides the background colour. */
@Component({
  selector: 'shared-checkmark-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 20 20" width="20" height="20">
      <path
        fill="none"
        stroke="#fff"
        stroke-width="2.2"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="m5 10.500 3.300 3.300L15 6.800"
      />
    </svg>
  `,
})
export class CheckmarkIcon {}
