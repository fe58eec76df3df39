import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, viewChild } from '@angular/core';
import { BundleCode, ProductClass } from '../../core/model/booking/booking-codes';
import { getBundleName } from '../../core/model/booking/booking-predicates';
import { AppDrawer } from '../../widgets/drawer/app-drawer';
import { UiPrice } from '../../widgets/price/ui-price';

/** Breaks a journey's price down into the flight and the bundle. */
@Component({
  selector: 'booking-mobile-summary-fare-breakdown-drawer',
  imports: [AppDrawer, UiPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-drawer label="Flight Breakdown" [minHeight]="0" [stopPointsPixels]="[211]" [disableBackground]="false">
      <div class="mx-auto max-w-[640px] px-4 pb-4">
        <h2 class="mb-3 text-lg leading-6">Flight Breakdown</h2>
        <div class="flex items-center justify-between gap-3">
          <p>Flight{{ showDifference() ? ' Difference' : '' }}<span class="block text-xs text-muted">Includes Taxes and Fees</span></p>
          <p class="text-right">
            @if (farePoints() > 0) {
              <ui-price hideSign hideCents formatWithComma size="lg" [amount]="farePoints()" [showDifference]="showDifference()" /><br />
            }
            <ui-price [size]="farePoints() > 0 ? 'md' : 'lg'" [amount]="baseFare()" [showDifference]="showDifference()" />
          </p>
        </div>
        @if (bundleName(); as name) {
          <div class="mt-3 flex items-center justify-between gap-3 border-t border-line pt-3">
            <p>{{ name }}<span class="block text-xs text-muted">Includes Taxes and Fees</span></p>
            @if (bundlePoints() > 0) {
              <ui-price hideSign hideCents formatWithComma size="lg" [amount]="bundlePoints()" [showDifference]="showDifference()" />
            } @else {
              <ui-price size="lg" [amount]="bundlePrice()" [showDifference]="showDifference()" />
            }
          </div>
        }
      </div>
    </app-drawer>
  `,
})
export class SummaryFareBreakdownDrawer {
  private readonly drawer = viewChild.required(AppDrawer);

  readonly baseFare = input(0);
  readonly farePoints = input(0);
  readonly bundlePrice = input(0);
  readonly bundlePoints = input(0);
  /** A bundle's code or a product class. */
  readonly fareType = input('');
  readonly showDifference = input(false, { transform: booleanAttribute });

  protected readonly bundleName = computed(() => {
    const isWithoutBundle = this.fareType() === (ProductClass.G as string) && !this.bundlePrice() && !this.bundlePoints();
    if (isWithoutBundle || this.fareType() === (BundleCode.NO as string)) return null;
    return `${getBundleName(this.fareType())} ${this.showDifference() ? 'Bundle Difference' : 'Bundle'}`;
  });

  openDrawer() {
    this.drawer().openDrawer();
  }

  closeDrawer() {
    this.drawer().closeDrawer();
  }
}
