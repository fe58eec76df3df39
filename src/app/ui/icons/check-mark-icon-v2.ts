import type { OnInit } from '@angular/core';
import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { FARE_COLORS } from './fare-colors';
import type { IconLength } from './icon-length';

/** The check mark for things that a fare or seat includes. Its initial colour may be the name of a fare. */
@Component({
  selector: 'shared-check-mark-icon-v2',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()" [style.color]="paint()">
      <path fill="none" stroke="currentColor" stroke-width="2.5" stroke-linecap="round" stroke-linejoin="round" d="m4.5 12.75 6 6 9-13.5" />
    </svg>
  `,
})
export class CheckMarkIconV2 implements OnInit {
  readonly width = input<IconLength>(32);
  readonly height = input<IconLength>(32);
  readonly color = input('#6B6B6B');

  protected readonly paint = linkedSignal(() => this.color());

  ngOnInit() {
    this.setIconColor();
  }

  setIconColor() {
    this.paint.update((color) => FARE_COLORS[color] ?? color);
  }
}
