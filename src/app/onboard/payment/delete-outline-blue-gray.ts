import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A cross in a circle, which closes a drawer. */
@Component({
  selector: 'ui-delete-outline-blue-gray',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block size-7' },
  template: `
    <svg viewBox="0 0 28 28" fill="none" aria-hidden="true">
      <circle cx="14" cy="14" r="13" fill="#fff" stroke="#c5d0de" stroke-width="1.5" />
      <path d="m10 10 8 8m0-8-8 8" stroke="#1f74df" stroke-width="2" stroke-linecap="round" />
    </svg>
  `,
})
export class DeleteOutlineBlueGray {}
