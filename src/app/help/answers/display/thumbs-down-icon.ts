/*
 * Draws a thumbs-down in one of four styles. The template takes the drawing from the inherited
 * drawing(), and the class adds only the table.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroHandThumbDownMicro } from '@ng-icons/heroicons/micro';
import { heroHandThumbDownMini } from '@ng-icons/heroicons/mini';
import { heroHandThumbDown } from '@ng-icons/heroicons/outline';
import { heroHandThumbDownSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from '../../../ui/icons/variant-icon';

/**
 * Stands in the Not helpful button of a conversation. The labelled buttons use a turned thumbs-up
 * instead.
 */
@Component({
  selector: 'shared-thumbs-down-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class ThumbsDownIcon extends VariantIcon {
  protected readonly drawings = {
    outline: heroHandThumbDown,
    solid: heroHandThumbDownSolid,
    mini: heroHandThumbDownMini,
    micro: heroHandThumbDownMicro,
  };
}
