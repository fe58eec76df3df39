/*
 * Sizes and colours the host element from three inputs, so a subclass only supplies a drawing that
 * fills it; screen readers skip the host.
 */
import { Directive, input } from '@angular/core';
import type { IconLength } from '../../ui/icons/icon-length';

/** A drawing without a disc, in one colour. */
@Directive({
  host: {
    class: 'inline-flex flex-none',
    '[style.width.px]': 'width()',
    '[style.height.px]': 'height()',
    '[style.color]': 'fill()',
    'aria-hidden': 'true',
  },
})
export abstract class PlainIcon {
  readonly width = input<IconLength>(24);
  readonly height = input<IconLength>(24);
  readonly fill = input('#000000');
}
