import { Injectable } from '@angular/core';
import type { Booking } from '../../model/booking/booking';
import { addAmounts, subtractAmounts } from '../../model/money/amounts';
import type { EcommerceItem } from '../ecommerce/ecommerce-item';

const nothingReported = () => ({
  carItemId: undefined as string | null | undefined,
  petSsrKeys: new Set<string>(),
  ofop: false,
  tqby: false,
  hotelKey: undefined as string | undefined,
});

/** Remembers what was reported about the cart, until it is bought or expires. */
@Injectable({ providedIn: 'root' })
export class CartTally {
  private totalTax = 0;
  private total = 0;
  /** The extras reported so far, since each is reported only once. */
  reported = nothingReported();

  /** Adds items to the cart's totals. Only the taxes that are new since the last time count. */
  add({ breakdown }: Booking, items: readonly EcommerceItem[], extraTax = 0) {
    const value = addAmounts(...items.map(({ price = 0, quantity = 1 }) => price * quantity));
    const totalTax = breakdown?.journeyTotals?.totalTax ?? 0;
    const tax = addAmounts(Math.max(0, subtractAmounts(totalTax, this.totalTax)), extraTax);
    this.totalTax = totalTax;
    this.total = addAmounts(this.total, value);
    return { value, tax, cart_total: this.total };
  }

  reset() {
    this.totalTax = 0;
    this.total = 0;
    this.reported = nothingReported();
  }
}
