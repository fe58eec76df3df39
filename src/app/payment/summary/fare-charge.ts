import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import type { Journey } from '../../core/model/booking/booking';
import type { SoldBundle } from '../../core/model/booking/bundles';
import { BUNDLES } from '../../core/model/booking/bundles';
import { PlaneComponent } from '../../ui/icons/plane-component';
import { IfRedEye } from '../../widgets/journey/if-red-eye';
import { FormatDateTimePipe, FormatFlightNumberPipe } from '../../widgets/journey/journey-pipes';
import { UiPrice } from '../../widgets/price/ui-price';
import type { FareAndBundleCost } from '../changes/journey-display-info';
import { PaymentService } from '../purchase/payment-service';

/** What a journey's price consists of. */
export interface FareBreakdown {
  fareAndBundleCost: FareAndBundleCost;
  fareType: string;
}

/** One journey, with its price for all guests unless the page shows that elsewhere. */
@Component({
  selector: 'booking-mobile-fare-charge',
  imports: [FormatDateTimePipe, FormatFlightNumberPipe, IfRedEye, PlaneComponent, UiPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'flex items-start justify-between gap-3 py-2.5 large-letters:flex-wrap',
    role: 'region',
    '[attr.aria-label]': "(journeyIndex() ? 'Return' : 'Outbound') + ' Journey Details'",
  },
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
  /** The bundle that a change gives to guests who had a smaller one. */
  readonly betterBundle = input<SoldBundle>();
  readonly hasPrice = input(true);
  /** The traveller can ask for a breakdown of the price. */
  readonly hasBreakdown = input(true);
  /** Some pages still set this, but it has no effect. */
  readonly isLast = input(false, { transform: booleanAttribute });

  readonly showBreakdown = output<FareBreakdown>();

  protected readonly stops = computed(() => {
    const stops = this.journey().stops ?? 0;
    return stops ? `${stops} STOP${stops > 1 ? 'S' : ''}` : 'NONSTOP';
  });
  /** What the traveller pays for, unless the change includes the bundle free of charge. */
  protected readonly paidBundle = computed(() => {
    const [bundle, { bundleCost, bundlePoints }] = [this.betterBundle(), this.fareAndBundleCost()];
    return bundle && (bundleCost > 0 || bundlePoints > 0) ? `${BUNDLES[bundle].name} Bundle` : '';
  });
  /** For a change, only the additional taxes: the rest is already paid. */
  protected readonly infantTaxesTotal = computed(() =>
    this.infantCount() > 0 ? this.payment.getLapInfantFees(this.journey().journeyKey, true) : 0,
  );

  protected breakdownClicked() {
    this.showBreakdown.emit({ fareAndBundleCost: this.fareAndBundleCost(), fareType: this.fareType() });
  }
}
