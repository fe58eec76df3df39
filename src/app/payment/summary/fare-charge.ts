import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import type { Journey } from '../../core/model/booking/booking';
import { PlaneComponent } from '../../ui/icons/plane-component';
import { IfRedEye } from '../../widgets/journey/if-red-eye';
import { FormatDateTimePipe, FormatFlightNumberPipe } from '../../widgets/journey/journey-pipes';
import { UiPrice } from '../../widgets/price/ui-price';
import { BookingCharge } from '../amounts/booking-charge';
import type { FareAndBundleCost } from '../changes/journey-display-info';
import { PaymentService } from '../purchase/payment-service';

/** What a journey's price consists of. */
export interface FareBreakdown {
  fareAndBundleCost: FareAndBundleCost;
  fareType: string;
}

/** One journey, with its price for all guests. */
@Component({
  selector: 'booking-mobile-fare-charge',
  imports: [BookingCharge, CurrencyPipe, FormatDateTimePipe, FormatFlightNumberPipe, IfRedEye, PlaneComponent, UiPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './fare-charge.html',
})
export class FareCharge {
  private readonly payment = inject(PaymentService);

  readonly journey = input.required<Journey>();
  readonly journeyIndex = input(0);
  readonly totalPrice = input(0);
  readonly pointsPrice = input(0);
  /** The prices are differences to the price before the change. */
  readonly showDifference = input(false, { transform: booleanAttribute });
  readonly passengerCount = input(0);
  readonly infantCount = input(0);
  readonly fareAndBundleCost = input.required<FareAndBundleCost>();
  readonly fareType = input('EZU');
  /** The traveller can ask for a breakdown of the price. */
  readonly hasBreakdown = input(true);
  readonly isLast = input(false, { transform: booleanAttribute });

  readonly showBreakdown = output<FareBreakdown>();

  protected readonly stops = computed(() => {
    const stops = this.journey().stops ?? 0;
    return stops ? `${stops} STOP${stops > 1 ? 'S' : ''}` : 'NONSTOP';
  });
  /** For a change, only the additional taxes: the rest is already paid. */
  protected readonly infantTaxesTotal = computed(() =>
    this.infantCount() > 0 ? this.payment.getLapInfantFees(this.journey().journeyKey, true) : 0,
  );

  protected breakdownClicked() {
    this.showBreakdown.emit({ fareAndBundleCost: this.fareAndBundleCost(), fareType: this.fareType() });
  }
}
