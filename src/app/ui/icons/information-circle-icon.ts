/*
 * Hands VariantIcon four styles of one sign and renders whichever drawing() returns. Info shows
 * the same outline glyph, but takes a colour and a size instead of a variant.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroInformationCircleMicro } from '@ng-icons/heroicons/micro';
import { heroInformationCircleMini } from '@ng-icons/heroicons/mini';
import { heroInformationCircle } from '@ng-icons/heroicons/outline';
import { heroInformationCircleSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from './variant-icon';

/** A letter i in a circle. */
@Component({
  selector: 'shared-information-circle-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class InformationCircleIcon extends VariantIcon {
  /**
   * With these keys, neither solid, mini nor micro has to fall back on the outline.
   */
  protected readonly drawings = {
    outline: heroInformationCircle,
    solid: heroInformationCircleSolid,
    mini: heroInformationCircleMini,
    micro: heroInformationCircleMicro,
  };
}
