/*
 * Draws a fixed calendar glyph that fills its host; the inputs style the host itself, not the
 * ng-icon inside.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCalendarDays } from '@ng-icons/heroicons/outline';
import type { IconLength } from './icon-length';

/** A month of a calendar. */
@Component({
  selector: 'shared-simple-calendar-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-none', '[style.width.px]': 'width()', '[style.height.px]': 'height()', '[style.color]': 'color()' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class SimpleCalendarIcon {
  /**
   * Applied to the host in pixels; its flex-none class keeps a flex row from squeezing it below
   * this width.
   */
  readonly width = input<IconLength>(24);
  readonly height = input<IconLength>(24);
  readonly color = input('#002859');

  protected readonly drawing = heroCalendarDays;
}
