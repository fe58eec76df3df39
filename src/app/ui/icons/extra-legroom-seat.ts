import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A seat with room in front of it. */
@Component({
  selector: 'shared-extra-legroom-seat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <path
          d="M6.6 4a1.6 1.6 0 0 1 1.9 1.2l1.7 7.3h5.3a2 2 0 0 1 2 2v.5a1.5 1.5 0 0 1-1.5 1.5H9a2 2 0 0 1-2-1.5L5.3 5.9A1.6 1.6 0 0 1 6.6 4zM9.5 16.5 9 20M15.5 16.5 16 20M7.5 20h10M19 14.5h3.5m-1.5-1.5 1.5 1.5-1.5 1.5"
        />
      </g>
    </svg>
  `,
})
export class ExtraLegroomSeat {}
