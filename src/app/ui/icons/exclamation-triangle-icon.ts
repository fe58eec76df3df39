/*
 * Supplies four drawings of one sign and leaves the choice to the inherited VariantIcon code,
 * whose drawing() the template calls.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroExclamationTriangleMicro } from '@ng-icons/heroicons/micro';
import { heroExclamationTriangleMini } from '@ng-icons/heroicons/mini';
import { heroExclamationTriangle } from '@ng-icons/heroicons/outline';
import { heroExclamationTriangleSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from './variant-icon';

/** An exclamation mark in a warning triangle. */
@Component({
  selector: 'shared-exclamation-triangle-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class ExclamationTriangleIcon extends VariantIcon {
  /**
   * The keys are variant names. The spec expects a 16px box for micro, 20px for mini, and 24px for
   * solid or an unknown name.
   */
  protected readonly drawings = {
    outline: heroExclamationTriangle,
    solid: heroExclamationTriangleSolid,
    mini: heroExclamationTriangleMini,
    micro: heroExclamationTriangleMicro,
  };
}
