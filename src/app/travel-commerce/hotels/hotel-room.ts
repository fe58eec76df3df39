import { getAccessibleAmenityNames, getHotelAmenityCategories } from '../../core/model/hotels/hotel-amenities';
import type { Day, HotelRoomRecord, PricingByOccupancy } from '../../core/model/hotels/hotel-record';
import { subtractAmounts } from '../../core/model/money/amounts';
import { buildCancellationPolicyMessages } from './cancellation-policy';
import { getHeroImage } from './hotel-images';
import { amountIn, getBedGroup, getOccupancyPricing, getPricing, getRate } from './hotel-rates';
import { KeptValues } from './kept-values';
import { buildRefundTag } from './refund-tag';

/** A hotel room at its cheapest rate. It never changes: a new price creates a new room. */
export class HotelRoom extends KeptValues {
  constructor(
    readonly data: HotelRoomRecord,
    readonly checkInDate: Day,
    readonly checkOutDate: Day,
  ) {
    super();
  }

  get heroImage() {
    return this.keep('heroImage', () => getHeroImage(this.data.images ?? []));
  }

  /** The amenities that have an icon. */
  get basicAmenities() {
    return this.keep('basicAmenities', () => getHotelAmenityCategories(this.data.amenities ?? []));
  }

  get accessibilityAmenities() {
    return this.keep('accessibilityAmenities', () => getAccessibleAmenityNames(this.data.amenities ?? []));
  }

  get rate() {
    return this.keep('rate', () => getRate(this.data));
  }

  get bedding() {
    return getBedGroup(this.rate)?.description ?? undefined;
  }

  get pricing() {
    return this.keep('pricing', () => getPricing(this.rate));
  }

  /** The link that checks the price again. */
  get priceCheckLink() {
    return getBedGroup(this.rate)?.links?.price_check?.href ?? '';
  }

  get occupancyPricing() {
    return getOccupancyPricing(this.rate?.occupancy_pricing);
  }

  get totalExclusivePrice() {
    return amountIn(this.occupancyPricing, 'exclusive');
  }

  /** What the partner charges; the same as the total of `pricing`. */
  get totalInclusivePrice() {
    return this.pricing.total;
  }

  /** The fees to pay at the hotel, if any. */
  get propertyFees() {
    return this.pricing.propertyFees || undefined;
  }

  get totalTaxesAndFees() {
    return subtractAmounts(this.totalInclusivePrice, this.totalExclusivePrice);
  }

  get cancellationPolicy() {
    return this.keep('cancellationPolicy', () => buildCancellationPolicyMessages(...this.terms));
  }

  get refundTag() {
    return this.keep('refundTag', () => buildRefundTag(...this.terms));
  }

  get promotion() {
    return this.rate?.promotions?.deal?.description ?? undefined;
  }

  /** The same room with only the rate that it is offered at. */
  atItsRate() {
    return this.with(this.rate ? [this.rate] : []);
  }

  /** The same room at a new price. */
  atPrice(pricing: PricingByOccupancy) {
    return this.with([{ ...this.rate, occupancy_pricing: pricing }]);
  }

  private with(rates: HotelRoomRecord['rates']) {
    return new HotelRoom({ ...this.data, rates }, this.checkInDate, this.checkOutDate);
  }

  private get terms() {
    const { refundable, cancel_penalties: windows, nonrefundable_date_ranges: ranges } = this.rate ?? {};
    return [this.checkInDate, this.checkOutDate, this.totalInclusivePrice, !!refundable, windows, ranges] as const;
  }
}
