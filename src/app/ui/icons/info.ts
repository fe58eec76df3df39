import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroInformationCircle } from '@ng-icons/heroicons/outline';
import { FARE_COLORS } from './fare-colors';
import type { IconLength } from './icon-length';

/** Here, a fare without a bundle may also be given by its name. */
const BUNDLE_COLORS: typeof FARE_COLORS = { ...FARE_COLORS, 'no flex': FARE_COLORS['no-flex'] };

/** A letter i in a ring. Its colour is a CSS colour, the name of a fare bundle, or else a text colour class. */
@Component({
  selector: 'shared-info',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <ng-icon
      size="100%"
      [style.width.px]="width() || null"
      [style.height.px]="height() || null"
      [style.color]="paint()"
      [class]="paint() ? '' : color()"
      [svg]="drawing"
    />
  `,
})
export class Info {
  readonly width = input<IconLength>();
  readonly height = input<IconLength>();
  readonly color = input.required<string>();

  protected readonly drawing = heroInformationCircle;
  protected readonly paint = computed(() => {
    const color = this.color();
    if (/^(#|var)/.test(color)) return color;
    // A fare may also be given by its full name, but only in lower case.
    return color === 'no flex fare' ? BUNDLE_COLORS['no flex'] : BUNDLE_COLORS[color.toLowerCase()];
  });
}
