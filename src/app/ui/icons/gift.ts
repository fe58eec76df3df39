/*
 * Scales one fixed outline glyph to the box of its host; with no inputs, its size has to be set
 * from outside.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroGift } from '@ng-icons/heroicons/outline';

/** A gift box with a bow. */
@Component({
  selector: 'shared-gift',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class Gift {
  protected readonly drawing = heroGift;
}
