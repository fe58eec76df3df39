import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The wordmark of the pay-monthly provider. */
@Component({
  selector: 'shared-flexpay-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-block h-4' },
  template: `
    <svg class="h-full w-auto" viewBox="0 0 186 50" role="img" aria-label="Flex Pay">
      <g fill="none" stroke="currentColor" stroke-width="6" stroke-linecap="round" stroke-linejoin="round">
        <path d="M17 10h-3q-7 0-7 7v21M3 21h12M25 8v30M36 29h15q0-9-8-9t-8 9 8 9q5 0 7-3M60 21l14 17M74 21 60 38" />
        <path d="M92 46V21M92 29q0-8 8-8t8 8-8 9-8-9M134 21v17M134 29q0-8-8-8t-8 8 8 9 8-9M144 21l8 17M161 21l-9 21q-2 4-7 4" />
        <path stroke="#1f74df" d="M172 38h5" />
      </g>
    </svg>
  `,
})
export class FlexpayIcon {}
