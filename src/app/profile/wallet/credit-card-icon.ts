import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCreditCard } from '@ng-icons/heroicons/outline';

/** A payment card. */
@Component({
  selector: 'shared-credit-card-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block size-10' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class CreditCardIcon {
  protected readonly drawing = heroCreditCard;
}
