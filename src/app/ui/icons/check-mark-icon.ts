/*
 * Draws an inline SVG tick whose colour passes through a writable signal, so that a fare name can
 * be replaced by its colour.
 */
import type { OnInit } from '@angular/core';
import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { FARE_COLORS } from './fare-colors';
import type { IconLength } from './icon-length';

/** A tick. Its initial colour may be the name of a fare. */
@Component({
  selector: 'shared-check-mark-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()" [style.color]="paint()">
      <path
        fill="none"
        stroke="currentColor"
        stroke-width="2.4"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="m5 12.5 4.5 4.5L19 7.5"
      />
    </svg>
  `,
})
export class CheckMarkIcon implements OnInit {
  readonly width = input<IconLength>(32);
  readonly height = input<IconLength>(32);
  readonly color = input('#6B6B6B');

  /**
   * Goes back to the raw input whenever that changes, and the lookup isn't repeated by itself.
   */
  protected readonly paint = linkedSignal(() => this.color());

  /**
   * Inputs aren't bound yet in the constructor, but they are here.
   */
  ngOnInit() {
    this.setIconColor();
  }

  setIconColor() {
    // A value without an entry in FARE_COLORS stays as it is.
    this.paint.update((color) => FARE_COLORS[color] ?? color);
  }
}
