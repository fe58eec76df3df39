/*
 * Shows the Heroicons duplicate outline at a fixed 16 by 16 pixels, whatever the size of the host;
 * the colour is inherited.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroDocumentDuplicate } from '@ng-icons/heroicons/outline';

/** Two overlapping sheets of paper. */
@Component({
  selector: 'shared-copy',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon style="width: 16px; height: 16px" [svg]="drawing" />`,
})
export class Copy {
  protected readonly drawing = heroDocumentDuplicate;
}
