import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowLeft } from '@ng-icons/heroicons/outline';

/** The arrow of the back button. */
@Component({
  selector: 'shared-icon-arrow-back',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class IconArrowBack {
  protected readonly drawing = heroArrowLeft;
}
