/*
 * Hands the outline pencil to ng-icon at 100%, so a caller resizes it through the box around it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroPencil } from '@ng-icons/heroicons/outline';

/** A pencil, for editing. */
@Component({
  selector: 'shared-ui-pencil',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class UiPencil {
  protected readonly drawing = heroPencil;
}
