/*
 * Supplies four Heroicons drawings to VariantIcon; the template shows the one that the inherited
 * drawing() returns.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCheckCircleMicro } from '@ng-icons/heroicons/micro';
import { heroCheckCircleMini } from '@ng-icons/heroicons/mini';
import { heroCheckCircle } from '@ng-icons/heroicons/outline';
import { heroCheckCircleSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from './variant-icon';

/** A tick in a circle. */
@Component({
  selector: 'shared-check-circle-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class CheckCircleIcon extends VariantIcon {
  /**
   * Outline and solid are designed for 24 pixels, mini for 20 and micro for 16. The last two are
   * filled shapes, not thinner outlines.
   */
  protected readonly drawings = {
    outline: heroCheckCircle,
    solid: heroCheckCircleSolid,
    mini: heroCheckCircleMini,
    micro: heroCheckCircleMicro,
  };
}
