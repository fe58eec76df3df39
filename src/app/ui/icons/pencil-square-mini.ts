/*
 * Stretches a glyph from the mini set, which is designed for 20px, over its host, whose size the
 * parent has to set.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroPencilSquareMini } from '@ng-icons/heroicons/mini';

/** A pencil over a square, for editing a form. */
@Component({
  selector: 'shared-pencil-square-mini',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class PencilSquareMini {
  protected readonly drawing = heroPencilSquareMini;
}
