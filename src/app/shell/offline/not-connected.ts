import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A picture of a missing connection. */
@Component({
  selector: 'booking-mobile-not-connected',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <svg width="165" height="159" viewBox="0 0 165 159" fill="none" stroke-linecap="round" aria-hidden="true">
      <path [attr.d]="arcs" stroke="#002859" stroke-width="19" />
      <path [attr.d]="arcs" stroke="#d7dee8" stroke-width="12" />
      <circle cx="72" cy="138" r="11" fill="#d7dee8" stroke="#002859" stroke-width="3.5" />
      <circle cx="128" cy="37" r="36" fill="#fff" />
      <path d="m110 19 36 36" stroke="#dc2626" stroke-width="9" />
      <circle cx="128" cy="37" r="26" stroke="#dc2626" stroke-width="9" />
    </svg>
  `,
})
export class NotConnected {
  /** Three arcs, one above the other, each a quarter of a circle around the dot. */
  protected readonly arcs = 'M48 114a34 34 0 0 1 48 0M28 94a62 62 0 0 1 88 0M11 72a90 90 0 0 1 122 0';
}
