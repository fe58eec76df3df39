/*
 * Draws one fixed outline glyph at the full size of its host and takes no inputs, so the parent
 * decides how large it is.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroExclamationCircle } from '@ng-icons/heroicons/outline';

/** An exclamation mark in a ring. */
@Component({
  selector: 'shared-exclamation-circle',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class ExclamationCircle {
  protected readonly drawing = heroExclamationCircle;
}
