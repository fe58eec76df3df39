/*
 * Offers one card in four styles; the template shows the one that VariantIcon returns from
 * drawing().
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroIdentificationMicro } from '@ng-icons/heroicons/micro';
import { heroIdentificationMini } from '@ng-icons/heroicons/mini';
import { heroIdentification } from '@ng-icons/heroicons/outline';
import { heroIdentificationSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from './variant-icon';

/** An identity card. */
@Component({
  selector: 'shared-identification-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class IdentificationIcon extends VariantIcon {
  /**
   * Each variant has a drawing of its own instead of a scaled copy, because heroicons designs
   * micro for 16px, mini for 20px, and outline and solid for 24px.
   */
  protected readonly drawings = {
    outline: heroIdentification,
    solid: heroIdentificationSolid,
    mini: heroIdentificationMini,
    micro: heroIdentificationMicro,
  };
}
