import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A plane taking off. */
@Component({
  selector: 'shared-outbound-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%">
      <path
        fill="currentColor"
        transform="rotate(-22 12 10) translate(2 0) scale(.83)"
        d="M21.5 12c0 .8-1.2 1.4-2.7 1.4h-4.3L10 21H8l2.3-7.6H6L4.2 16H2.7l1-4-1-4h1.5L6 10.6h4.3L8 3h2l4.5 7.6h4.3c1.5 0 2.7.6 2.7 1.4z"
      />
      <path fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round" d="M3 21.5h18" />
    </svg>
  `,
})
export class OutboundIcon {}
