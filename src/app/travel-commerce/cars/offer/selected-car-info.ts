/*
 * Turns three streams of the rental car service into what the details show: the driver, the
 * pick-up place with its time, and the extras with prices in whole dollars. It changes no data
 * itself, and leaves opening the terms and the driver's form to the parent through its outputs.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { wholeDollars } from '../../../core/model/money/whole-prices';
import { formatDateTime } from '../../../core/model/time/station-time';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { Hyperlink } from '../../../ui/buttons/hyperlink';
import { PhoneNumberPipe } from '../../../ui/format/phone-number-pipe';
import { TravelCommerceService } from '../travel-commerce-service';
import { RentalCarAddressPipe } from './rental-car-address';

/** The details of the chosen rental car: its driver, the pick-up place, and the extras available at the desk. */
@Component({
  selector: 'shared-selected-car-info',
  imports: [ButtonsSecondary, Hyperlink, PhoneNumberPipe, RentalCarAddressPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-sm' },
  templateUrl: './selected-car-info.html',
})
export class SelectedCarInfo {
  private readonly cars = inject(TravelCommerceService);

  /** True when the car is paid for, and so booked under its driver's name. */
  readonly hideEditDriverButton = input(false, { transform: booleanAttribute });

  readonly openTermsAndConModal = output();
  readonly openDriverModal = output();

  protected readonly driver = toSignal(this.cars.carDriver$);
  private readonly locations = toSignal(this.cars.carRentalLocationInfo$);
  /**
   * Undefined until the locations have arrived; pickUpTime derives from it and follows.
   */
  protected readonly pickUp = computed(() => this.locations()?.pickUpLocation);
  protected readonly pickUpTime = computed(() => formatDateTime(this.pickUp()?.usageDate, 'M/D/YY, h:mm A'));
  private readonly extras = toSignal(this.cars.carPersonalization$);
  /**
   * Prices come as text. Dollar signs and commas have to go first, because Number would give NaN
   * for "$1,299.00"; "$12.99" becomes 12.99 and is shown as 13. The list is empty until there are
   * extras.
   */
  protected readonly services = computed(() =>
    (this.extras() ?? []).map(({ title, price }) => ({ title, price: wholeDollars(Number(price.replace(/[$,]/g, ''))) })),
  );
}
