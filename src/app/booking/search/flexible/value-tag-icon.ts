import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The price tag on the cheapest days of a month. */
@Component({
  selector: 'shared-value-tag-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-none' },
  template: `
    <svg viewBox="0 0 16 17" [attr.width]="width()" [attr.height]="height()" aria-hidden="true">
      <path
        fill="#16a34a"
        stroke="#fff"
        stroke-width=".5"
        fill-rule="evenodd"
        d="M8.8 1.5H13A1.5 1.5 0 0 1 14.5 3v4.2a1.5 1.5 0 0 1-.44 1.06l-6.3 6.3a1.5 1.5 0 0 1-2.12 0L1.44 10.36a1.5 1.5 0 0 1 0-2.12l6.3-6.3A1.5 1.5 0 0 1 8.8 1.5zm2.7 4.25a1.25 1.25 0 1 0 0-2.5 1.25 1.25 0 0 0 0 2.5z"
      />
    </svg>
  `,
})
export class ValueTagIcon {
  readonly width = input('16');
  readonly height = input('17');
}
