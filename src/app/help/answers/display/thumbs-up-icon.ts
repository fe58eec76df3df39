/*
 * Draws a thumbs-up in one of four styles. As with its counterpart, drawing() is inherited and
 * only the table is defined here.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroHandThumbUpMicro } from '@ng-icons/heroicons/micro';
import { heroHandThumbUpMini } from '@ng-icons/heroicons/mini';
import { heroHandThumbUp } from '@ng-icons/heroicons/outline';
import { heroHandThumbUpSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from '../../../ui/icons/variant-icon';

/**
 * Has no text of its own, so the Helpful button that contains it carries an aria-label.
 */
@Component({
  selector: 'shared-thumbs-up-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class ThumbsUpIcon extends VariantIcon {
  protected readonly drawings = {
    outline: heroHandThumbUp,
    solid: heroHandThumbUpSolid,
    mini: heroHandThumbUpMini,
    micro: heroHandThumbUpMicro,
  };
}
