import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A tick in a circle. */
@Component({
  selector: 'ui-checked',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex text-primary' },
  template: `
    <svg viewBox="0 0 20 20" width="100%" height="100%" fill="none" stroke="currentColor" stroke-width="1.5">
      <circle cx="10" cy="10" r="8.25" />
      <path stroke-linecap="round" stroke-linejoin="round" d="m6.500 10.300 2.400 2.400 4.600-5.200" />
    </svg>
  `,
})
export class CheckedIcon {}
