/*
 * Hands the outline trash can to ng-icon at 100%, so the icon's size is decided by the box around
 * it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroTrash } from '@ng-icons/heroicons/outline';

/** A trash can. */
@Component({
  selector: 'shared-trash-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class TrashIcon {
  protected readonly drawing = heroTrash;
}
