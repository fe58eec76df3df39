/*
 * Fills its host with the same glyph that ExclamationTriangleIcon uses for its outline variant,
 * but has no variants and no size of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroExclamationTriangle } from '@ng-icons/heroicons/outline';

/** The outline of a warning triangle, for large notices. */
@Component({
  selector: 'shared-exclamation-triangle',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class ExclamationTriangle {
  protected readonly drawing = heroExclamationTriangle;
}
