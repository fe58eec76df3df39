/*
 * Offers an envelope drawing in four styles. The template takes the SVG from the inherited
 * `drawing()`, so this class supplies only the drawings themselves, and the icon fills whatever
 * space its parent gives it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroEnvelopeMicro } from '@ng-icons/heroicons/micro';
import { heroEnvelopeMini } from '@ng-icons/heroicons/mini';
import { heroEnvelope } from '@ng-icons/heroicons/outline';
import { heroEnvelopeSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from '../../ui/icons/variant-icon';

@Component({
  selector: 'shared-envelope-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class EnvelopeIcon extends VariantIcon {
  protected readonly drawings = { outline: heroEnvelope, solid: heroEnvelopeSolid, mini: heroEnvelopeMini, micro: heroEnvelopeMicro };
}
