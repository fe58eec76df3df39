/*
 * Supplies the cross drawings to VariantIcon, which picks one by variant and sizes the host to
 * match; the template fills that host.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroXMarkMicro } from '@ng-icons/heroicons/micro';
import { heroXMarkMini } from '@ng-icons/heroicons/mini';
import { heroXMark } from '@ng-icons/heroicons/outline';
import { VariantIcon } from './variant-icon';

/** The cross that closes a dialog, a toast or a banner. */
@Component({
  selector: 'shared-x-mark-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class XMarkIcon extends VariantIcon {
  /**
   * With no solid entry, "solid" shows the outline at 24 px.
   */
  protected readonly drawings = { outline: heroXMark, mini: heroXMarkMini, micro: heroXMarkMicro };
}
