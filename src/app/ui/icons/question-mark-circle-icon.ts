/*
 * Supplies the four styles of a help sign; VariantIcon picks one by variant name, and the template
 * draws what drawing() returns.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroQuestionMarkCircleMicro } from '@ng-icons/heroicons/micro';
import { heroQuestionMarkCircleMini } from '@ng-icons/heroicons/mini';
import { heroQuestionMarkCircle } from '@ng-icons/heroicons/outline';
import { heroQuestionMarkCircleSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from './variant-icon';

/** A question mark in a circle. */
@Component({
  selector: 'shared-question-mark-circle-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class QuestionMarkCircleIcon extends VariantIcon {
  /**
   * A new style needs a key here that equals its variant name. The outline should stay, as it also
   * covers variants that have no drawing.
   */
  protected readonly drawings = {
    outline: heroQuestionMarkCircle,
    solid: heroQuestionMarkCircleSolid,
    mini: heroQuestionMarkCircleMini,
    micro: heroQuestionMarkCircleMicro,
  };
}
