import { ChangeDetectionStrategy, Component } from '@angular/core';

/** An airplane flying to the right. */
@Component({
  selector: 'shared-airplane-right',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 20 20" width="100%" height="100%" fill="currentColor">
      <path
        d="M18.3 10c0 .7-1 1.2-2.2 1.2h-3.6L8.3 17.5H6.6l1.9-6.3H5l-1.5 2.1H2.2L3 10l-.8-3.3h1.3L5 8.8h3.5L6.6 2.5h1.7l4.2 6.3h3.6c1.2 0 2.2.5 2.2 1.2z"
      />
    </svg>
  `,
})
export class AirplaneRight {}
