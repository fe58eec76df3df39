/*
 * Shows the outline information glyph at the size of its host; unlike Info, it takes no inputs and
 * inherits its colour.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroInformationCircle } from '@ng-icons/heroicons/outline';

/** A letter i in a ring. */
@Component({
  selector: 'shared-information-circle',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class InformationCircle {
  protected readonly drawing = heroInformationCircle;
}
