import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A cancelled rental car. */
@Component({
  selector: 'shared-cancel-car-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex' },
  template: `
    <svg viewBox="0 0 60 63" width="100%" height="100%" fill="none" aria-hidden="true">
      <g stroke="currentColor" stroke-width="3" stroke-linecap="round" stroke-linejoin="round">
        <path d="M8 39 13 25.500a5 5 0 0 1 4.700-3.300h20.600a5 5 0 0 1 4.700 3.300L48 39" />
        <path d="M6 39h44a3 3 0 0 1 3 3v10H3V42a3 3 0 0 1 3-3ZM9 52v6M47 52v6M11 45.500h5M40 45.500h5" />
      </g>
      <circle cx="47" cy="13" r="11.500" fill="#fee2e2" stroke="#dc2626" stroke-width="2" />
      <path d="m43 9 8 8m0-8-8 8" stroke="#dc2626" stroke-width="2.500" stroke-linecap="round" />
    </svg>
  `,
})
export class CancelCarIcon {}
