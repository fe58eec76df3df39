import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The airline's check mark, one stroke of a brush. */
@Component({
  selector: 'shared-tavro-check',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%">
      <path
        fill="currentColor"
        d="M3 13.2c1-1.6 2.6-1.8 3.7-.6l3 3.3C13 11.3 16.7 7 21.5 3.5 17.7 8.6 14.3 14 11.6 19.9c-.7 1.5-2.3 1.5-3.2.2L3 13.2z"
      />
    </svg>
  `,
})
export class TavroCheck {}
