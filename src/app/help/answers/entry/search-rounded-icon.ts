import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A white magnifying glass, for a coloured button. */
@Component({
  selector: 'shared-search-rounded-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex size-5 flex-none' },
  template: `
    <svg viewBox="0 0 20 20" width="100%" height="100%" aria-hidden="true">
      <path
        fill="none"
        stroke="#fff"
        stroke-width="2"
        stroke-linecap="round"
        d="M13 13l4.500 4.500M14.500 8.750a5.750 5.750 0 1 1-11.500 0 5.750 5.750 0 0 1 11.500 0z"
      />
    </svg>
  `,
})
export class SearchRoundedIcon {}
