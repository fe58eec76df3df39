/*
 * Draws a calendar outline from Heroicons at 16 pixels through the icon component, with no inputs
 * and no state that changes.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCalendar } from '@ng-icons/heroicons/outline';

/** The outline of a calendar. */
@Component({
  selector: 'shared-empty-calendar',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="16px" [svg]="drawing" />`,
})
export class EmptyCalendar {
  protected readonly drawing = heroCalendar;
}
