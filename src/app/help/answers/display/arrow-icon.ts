/*
 * Draws a right arrow in one of three styles. The template shows what the inherited drawing()
 * returns, and this class only supplies the table of drawings.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowRightMicro } from '@ng-icons/heroicons/micro';
import { heroArrowRightMini } from '@ng-icons/heroicons/mini';
import { heroArrowRight } from '@ng-icons/heroicons/outline';
import { VariantIcon } from '../../../ui/icons/variant-icon';

/** An arrow pointing right. */
@Component({
  selector: 'shared-arrow-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class ArrowIcon extends VariantIcon {
  /**
   * There is no solid arrow here, unlike in the tables of the thumb icons.
   */
  protected readonly drawings = { outline: heroArrowRight, mini: heroArrowRightMini, micro: heroArrowRightMicro };
}
