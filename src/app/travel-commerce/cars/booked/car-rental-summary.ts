import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { AddOn } from '../../../core/model/booking/booking';
import { CarRentalDetails } from './car-rental-details';

/** The booked car on a confirmation page, without any actions. */
@Component({
  selector: 'shared-car-rental-summary',
  imports: [CarRentalDetails],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `<shared-car-rental-details [rental]="car()" [showActions]="false" />`,
})
export class CarRentalSummary {
  readonly car = input.required<AddOn>();
}
