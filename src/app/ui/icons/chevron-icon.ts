/*
 * Supplies three Heroicons drawings to VariantIcon, whose inherited drawing() feeds the template.
 * Nothing here rotates the chevron.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroChevronRightMicro } from '@ng-icons/heroicons/micro';
import { heroChevronRightMini } from '@ng-icons/heroicons/mini';
import { heroChevronRight } from '@ng-icons/heroicons/outline';
import { VariantIcon } from './variant-icon';

/** A chevron pointing right. */
@Component({
  selector: 'shared-chevron-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class ChevronIcon extends VariantIcon {
  /**
   * All three point right, so switching the variant changes the weight and size of the drawing but
   * not its direction.
   */
  protected readonly drawings = { outline: heroChevronRight, mini: heroChevronRightMini, micro: heroChevronRightMicro };
}
