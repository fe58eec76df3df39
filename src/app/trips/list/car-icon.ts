import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A car from the front. */
@Component({
  selector: 'shared-car-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-6' },
  template: `
    <svg
      viewBox="0 0 24 24"
      width="100%"
      height="100%"
      fill="none"
      stroke="currentColor"
      stroke-width="1.5"
      stroke-linecap="round"
      stroke-linejoin="round"
    >
      <path
        d="m5 11 1.6-4.6A2 2 0 0 1 8.5 5h7a2 2 0 0 1 1.9 1.400L19 11M4.5 11h15A1.5 1.5 0 0 1 21 12.500V17H3v-4.500A1.5 1.5 0 0 1 4.5 11zM5 17v2M19 17v2M9.5 14h5"
      />
      <path d="M6.5 14h.01M17.5 14h.01" stroke-width="2" />
    </svg>
  `,
})
export class CarIcon {}
