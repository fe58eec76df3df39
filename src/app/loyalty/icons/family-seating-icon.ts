import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroUserGroup } from '@ng-icons/heroicons/outline';
import { BenefitIcon } from './benefit-icon';

/** A family sitting together. */
@Component({
  selector: 'shared-family-seating-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class FamilySeatingIcon extends BenefitIcon {
  protected readonly drawing = heroUserGroup;
}
