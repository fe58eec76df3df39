/*
 * Supplies four Heroicons drawings to VariantIcon; the template shows what the inherited drawing()
 * returns, scaled to the space available.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroExclamationCircleMicro } from '@ng-icons/heroicons/micro';
import { heroExclamationCircleMini } from '@ng-icons/heroicons/mini';
import { heroExclamationCircle } from '@ng-icons/heroicons/outline';
import { heroExclamationCircleSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from './variant-icon';

/** An exclamation mark in a circle. */
@Component({
  selector: 'shared-exclamation-circle-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class ExclamationCircleIcon extends VariantIcon {
  /**
   * The same sign in the four Heroicons styles: a stroked outline, and filled shapes for 24, 20
   * and 16 pixels under solid, mini and micro.
   */
  protected readonly drawings = {
    outline: heroExclamationCircle,
    solid: heroExclamationCircleSolid,
    mini: heroExclamationCircleMini,
    micro: heroExclamationCircleMicro,
  };
}
