import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from '../../ui/icons/icon-length';

/** Marks a seat that is taken. */
@Component({
  selector: 'shared-seat-map-avatar-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    <svg viewBox="0 0 22 24" fill="none" [attr.width]="width()" [attr.height]="height()" [attr.stroke]="color()">
      <path
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M11 3.5a4 4 0 1 1 0 8 4 4 0 0 1 0-8zM3.5 20.5v-1a5 5 0 0 1 5-5h5a5 5 0 0 1 5 5v1"
      />
    </svg>
  `,
})
export class SeatMapAvatarIcon {
  readonly width = input<IconLength>(20);
  readonly height = input<IconLength>(24);
  readonly color = input('#6B6B6B');
}
