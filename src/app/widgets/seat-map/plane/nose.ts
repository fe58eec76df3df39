import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The front of the plane. Its lower edge joins the body. */
@Component({
  selector: 'shared-nose',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 388 444" width="100%">
      <path fill="#c1ddff" d="M0 444C0 310 44 0 194 0s194 310 194 444z" />
      <path fill="#fff" d="M4 444C4 312 48 4 194 4s190 308 190 440z" />
      <g fill="#02397b">
        <path d="M190 92v34h-38c-5 0-8-5-6-9 8-14 24-24 44-25zM198 92v34h38c5 0 8-5 6-9-8-14-24-24-44-25z" />
        <path
          d="M135 124c5 0 8 5 6 10l-9 22c-2 5-9 6-12 1-2-4-2-8 0-12 3-8 8-15 15-21zM253 124c-5 0-8 5-6 10l9 22c2 5 9 6 12 1 2-4 2-8 0-12-3-8-8-15-15-21z"
        />
      </g>
    </svg>
  `,
})
export class Nose {}
