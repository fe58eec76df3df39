import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A printer with a sheet of paper. */
@Component({
  selector: 'shared-printer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" width="24" height="24" fill="none" stroke="currentColor" stroke-width="1.5">
      <path
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M7 8V3.500h10V8M7 17H5a2 2 0 0 1-2-2v-5a2 2 0 0 1 2-2h14a2 2 0 0 1 2 2v5a2 2 0 0 1-2 2h-2M7 14h10v6.500H7zM17.500 11h.01"
      />
    </svg>
  `,
})
export class Printer {}
