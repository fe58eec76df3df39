import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroTag } from '@ng-icons/heroicons/outline';
import { heroTagSolid } from '@ng-icons/heroicons/solid';

/** The icon for promotions, 24 px wide unless the page gives it another size. */
@Component({
  selector: 'shared-tag-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  styles: '@layer components { :host { display: inline-flex; flex: none; width: 24px; height: 24px } }',
  template: `<ng-icon size="100%" [svg]="variant() === 'solid' ? solid : outline" />`,
})
export class TagIcon {
  /** "solid" is filled; any other value draws the outline. */
  readonly variant = input('default');

  protected readonly solid = heroTagSolid;
  protected readonly outline = heroTag;
}
