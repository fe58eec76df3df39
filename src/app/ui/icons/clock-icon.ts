/*
 * Supplies four Heroicons drawings to VariantIcon; the inherited drawing() is what the template
 * shows.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroClockMicro } from '@ng-icons/heroicons/micro';
import { heroClockMini } from '@ng-icons/heroicons/mini';
import { heroClock } from '@ng-icons/heroicons/outline';
import { heroClockSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from './variant-icon';

/** A clock. */
@Component({
  selector: 'shared-clock-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class ClockIcon extends VariantIcon {
  /**
   * Outline is drawn with strokes and the other three are filled, so changing the variant can also
   * change how heavy the clock looks.
   */
  protected readonly drawings = { outline: heroClock, solid: heroClockSolid, mini: heroClockMini, micro: heroClockMicro };
}
