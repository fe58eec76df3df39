/*
 * Gives VariantIcon the search glyphs it can choose from, and draws the chosen one through
 * drawing().
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroMagnifyingGlassMicro } from '@ng-icons/heroicons/micro';
import { heroMagnifyingGlassMini } from '@ng-icons/heroicons/mini';
import { heroMagnifyingGlass } from '@ng-icons/heroicons/outline';
import { VariantIcon } from './variant-icon';

/** A magnifying glass, for searching. */
@Component({
  selector: 'shared-magnifying-glass-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class MagnifyingGlassIcon extends VariantIcon {
  /**
   * There is no solid entry. As the spec shows for CheckIcon, the outline fills such a gap, so
   * that key has to stay.
   */
  protected readonly drawings = { outline: heroMagnifyingGlass, mini: heroMagnifyingGlassMini, micro: heroMagnifyingGlassMicro };
}
