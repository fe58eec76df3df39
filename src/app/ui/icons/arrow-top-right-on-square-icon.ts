/*
 * Supplies three Heroicons drawings to VariantIcon, from which the template's drawing() is
 * inherited.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowTopRightOnSquareMicro } from '@ng-icons/heroicons/micro';
import { heroArrowTopRightOnSquareMini } from '@ng-icons/heroicons/mini';
import { heroArrowTopRightOnSquare } from '@ng-icons/heroicons/outline';
import { VariantIcon } from './variant-icon';

/** The icon for links that leave the app, in text sizes. */
@Component({
  selector: 'shared-arrow-top-right-on-square-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class ArrowTopRightOnSquareIcon extends VariantIcon {
  /**
   * There is no solid entry here, unlike in some other variant icons. Heroicons designs mini for
   * 20 pixels and micro for 16, so they stay legible beside small text.
   */
  protected readonly drawings = {
    outline: heroArrowTopRightOnSquare,
    mini: heroArrowTopRightOnSquareMini,
    micro: heroArrowTopRightOnSquareMicro,
  };
}
