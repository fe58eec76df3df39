import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroGift } from '@ng-icons/heroicons/outline';

/** The gift box of the select benefits, in the colour of the text. */
@Component({
  selector: 'shared-tavry-select-icon-plain',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex size-6' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class TavrySelectIconPlain {
  protected readonly drawing = heroGift;
}
