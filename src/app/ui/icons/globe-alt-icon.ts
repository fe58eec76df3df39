/*
 * Pairs one globe with four styles; VariantIcon settles which of them drawing() hands to the
 * template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroGlobeAltMicro } from '@ng-icons/heroicons/micro';
import { heroGlobeAltMini } from '@ng-icons/heroicons/mini';
import { heroGlobeAlt } from '@ng-icons/heroicons/outline';
import { heroGlobeAltSolid } from '@ng-icons/heroicons/solid';
import { VariantIcon } from './variant-icon';

/** A globe with meridians and parallels. */
@Component({
  selector: 'shared-globe-alt-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class GlobeAltIcon extends VariantIcon {
  /**
   * The outline entry serves for more than its own name: the spec shows, with CheckIcon, that it
   * stands in for a variant without a drawing.
   */
  protected readonly drawings = { outline: heroGlobeAlt, solid: heroGlobeAltSolid, mini: heroGlobeAltMini, micro: heroGlobeAltMicro };
}
