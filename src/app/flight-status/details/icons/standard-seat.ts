import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A seat from the side. */
@Component({
  selector: 'shared-standard-seat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%" fill="currentColor">
      <path
        d="M7 3.2A2.2 2.2 0 0 1 9.3 5l1.4 7h5.6a2.7 2.7 0 0 1 2.7 2.7v.6a2 2 0 0 1-2 2h-.7l.5 2.4h.7a.8.8 0 0 1 0 1.6h-9a.8.8 0 0 1 0-1.6h.4l.5-2.5a2.6 2.6 0 0 1-2-2L4.9 5.8A2.2 2.2 0 0 1 7 3.2zm3.9 14.1-.4 2.4h4.8l-.4-2.4z"
      />
    </svg>
  `,
})
export class StandardSeat {}
