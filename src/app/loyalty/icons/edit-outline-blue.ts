import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroPencilSquare } from '@ng-icons/heroicons/outline';

/** A pencil over a square, for changing a choice. */
@Component({
  selector: 'ui-edit-outline-blue',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-5 text-navy', 'aria-hidden': 'true' },
  template: `<ng-icon size="20" [svg]="drawing" />`,
})
export class EditOutlineBlue {
  protected readonly drawing = heroPencilSquare;
}
