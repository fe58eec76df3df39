/*
 * Supplies three Heroicons drawings to VariantIcon, whose inherited drawing() feeds the template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCheckMicro } from '@ng-icons/heroicons/micro';
import { heroCheckMini } from '@ng-icons/heroicons/mini';
import { heroCheck } from '@ng-icons/heroicons/outline';
import { VariantIcon } from './variant-icon';

/** A tick. */
@Component({
  selector: 'shared-check-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class CheckIcon extends VariantIcon {
  /**
   * A plain tick has no solid entry here. Each key names the Heroicons set that its drawing comes
   * from.
   */
  protected readonly drawings = { outline: heroCheck, mini: heroCheckMini, micro: heroCheckMicro };
}
