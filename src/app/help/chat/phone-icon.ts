/*
 * Offers a telephone drawing in four styles. The inherited `drawing()` supplies the SVG that the
 * template shows, so the class adds nothing but the drawings, and the icon takes its size from the
 * element around it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroPhoneMicro } from '@ng-icons/heroicons/micro';
import { heroPhoneMini } from '@ng-icons/heroicons/mini';
import { heroPhone } from '@ng-icons/heroicons/outline';
import { heroPhoneSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from '../../ui/icons/variant-icon';

@Component({
  selector: 'shared-phone-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class PhoneIcon extends VariantIcon {
  protected readonly drawings = { outline: heroPhone, solid: heroPhoneSolid, mini: heroPhoneMini, micro: heroPhoneMicro };
}
