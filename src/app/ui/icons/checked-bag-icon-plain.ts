import { ChangeDetectionStrategy, Component } from '@angular/core';

/**
 * One checked suitcase in the colour of the text. It has the same selector as the icon with two suitcases, so a template can import only
 * one of them.
 */
@Component({
  selector: 'shared-checked-bag-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex size-6' },
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%">
      <path
        fill="none"
        stroke="currentColor"
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M9.5 7V4.5A1.5 1.5 0 0 1 11 3h2a1.5 1.5 0 0 1 1.5 1.5V7M8 7h8a2 2 0 0 1 2 2v9.5a2 2 0 0 1-2 2H8a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2zM10 11v5.5M14 11v5.5M9 20.5V22M15 20.5V22"
      />
    </svg>
  `,
})
export class CheckedBagIconPlain {}
