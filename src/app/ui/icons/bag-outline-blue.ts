import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Two checked suitcases in the blue of the bundles. */
@Component({
  selector: 'ui-bag-outline-blue',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%">
      <path
        fill="none"
        stroke="currentColor"
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        style="color: var(--color-primary)"
        d="M6 9V6.5A1.5 1.5 0 0 1 7.5 5H9a1.5 1.5 0 0 1 1.5 1.5V9M4.5 9H12a1.5 1.5 0 0 1 1.5 1.5v8A1.5 1.5 0 0 1 12 20H4.5A1.5 1.5 0 0 1 3 18.5v-8A1.5 1.5 0 0 1 4.5 9zM5.5 20v1.5M11 20v1.5M15 7V5.5A1.5 1.5 0 0 1 16.5 4h1A1.5 1.5 0 0 1 19 5.5V7M13.5 7H19.5A1.5 1.5 0 0 1 21 8.5v8a1.5 1.5 0 0 1-1.5 1.5h-3.5M19 18v1.5"
      />
    </svg>
  `,
})
export class BagOutlineBlue {}
