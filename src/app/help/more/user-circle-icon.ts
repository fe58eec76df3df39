import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroUserCircle } from '@ng-icons/heroicons/outline';
import { heroUserCircleSolid } from '@ng-icons/heroicons/solid';

/** A person in a circle, as an outline or filled. */
@Component({
  selector: 'shared-user-circle-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex size-6 flex-none' },
  template: `<ng-icon size="100%" [svg]="drawing()" />`,
})
export class UserCircleIcon {
  readonly variant = input('default');
  protected readonly drawing = computed(() => (this.variant() === 'solid' ? heroUserCircleSolid : heroUserCircle));
}
