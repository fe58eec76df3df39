/*
 * Turns changes to the cart into ecommerce events. Each sender for added items filters out what
 * needs no report, builds the items and hands them to `emitAddToCart`, which merges the booking's
 * shared fields with the running totals. Those totals, and the memory of which extras were
 * reported, live in the injected `CartTally`, so they outlast a single call. Callers pass the
 * extras as the full current state of the cart, not as a change, because a car, refund option or
 * priority boarding that is absent counts as removed. Expiry resets the tally.
 */
import { inject, Injectable } from '@angular/core';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import type { Booking } from '../../model/booking/booking';
import type { TravelCommerceItem } from '../../model/booking/purchase';
import { SsrCode } from '../../model/booking/ssr-codes';
import { getSsrs } from '../../requests/booked-ssrs';
import type { SsrAvailability } from '../../requests/ssr-availability';
import type { SeatSelection } from '../../seats/seat-selection';
import { buildRentalCarItem, getTotalTaxes } from '../ecommerce/car-item';
import type { EcommerceItem } from '../ecommerce/ecommerce-item';
import { buildHotelItem } from '../ecommerce/hotel-item';
import { isSame } from '../ecommerce/is-same';
import { getBundleItems, getJourneyItemsFromBooking } from '../ecommerce/journey-items';
import { stationsOf } from '../ecommerce/journey-parameters';
import { pushEcommerce } from '../ecommerce/push-ecommerce';
import type { SelectedHotel } from '../ecommerce/selected-extras';
import { SelectedExtras } from '../ecommerce/selected-extras';
import type { SharedOptions } from '../ecommerce/shared-parameters';
import { getSharedEcommerceObject } from '../ecommerce/shared-parameters';
import type { ChosenBag } from './cart-items';
import { buildBagItem, buildPetCItem, buildSeatItem } from './cart-items';
import { CartTally } from './cart-tally';

/** The extras in the cart. A missing field means that the cart has none of that kind. */
export interface ExtrasInCart {
  car?: TravelCommerceItem | null;
  petSsrsToAdd?: readonly { ssrKey: string }[];
  /**
   * The offers in which a pet's price and journey are looked up.
   */
  ssrAvailability?: SsrAvailability | null;
  /** The price of making the booking refundable. */
  ofopPrice?: number | false | null;
  /** Priority boarding. */
  tqby?: { price: number; quantity: number } | false | null;
  hotel?: SelectedHotel | null;
}

/**
 * Identifies a hotel choice by property, room name and price, so another room or a new price
 * counts as a new choice. For property 7 without a room name, a price of 200 gives "7||200".
 */
const hotelKeyOf = ({ propertyId, selectedRoom: room }: SelectedHotel) =>
  [propertyId ?? '', room?.data?.room_name ?? '', room?.totalInclusivePrice ?? 0].join('|');

/** Reports what travellers put into the cart, and when the cart expires. */
@Injectable({ providedIn: 'root' })
export class CartEvents {
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly extras = inject(SelectedExtras, { optional: true });
  private readonly tally = inject(CartTally);

  /** For flights that were just sold. `pointValue` and `rateSource` belong to a sale in points. */
  sendCart(booking: Booking | null | undefined, pointValue: number | null, rateSource: string | null, includeTdc = false) {
    if (!booking) return;
    // A balance due in points marks the sale as one in points; a missing breakdown counts as
    // money.
    const isPoints = (booking.breakdown?.pointsBalanceDue ?? 0) > 0;
    const items = [...getJourneyItemsFromBooking(booking, isPoints, pointValue), ...getBundleItems(booking)];
    this.emitAddToCart(booking, items, 0, { pointValue, rateSource, includeTdc });
  }

  sendSeatsAddToCartEvent(booking: Booking, selectedSeats: readonly SeatSelection[]) {
    // Free seats and seats without a price are left out, and if none remain no event is sent.
    const priced = selectedSeats.filter(({ unit }) => (unit.price ?? 0) > 0);
    if (priced.length)
      this.emitAddToCart(
        booking,
        priced.map((seat) => buildSeatItem(booking, seat)),
      );
  }

  sendBagsAddToCartEvent(
    booking: Booking,
    { selected, sold }: Record<'selected' | 'sold', readonly ChosenBag[]>,
    ssrAvailability: SsrAvailability,
  ) {
    // Compares by content, since the bags selected and the bags sold need not be the same objects.
    const added = selected.filter((bag) => !sold.some((each) => isSame(bag, each)));
    if (added.length)
      this.emitAddToCart(
        booking,
        added.map((bag) => buildBagItem(booking, bag, ssrAvailability)),
      );
  }

  /** Reports each extra once, and again when it was removed and added back. */
  sendExtrasAddToCartEvent(booking: Booking, inCart: ExtrasInCart) {
    // Must come before the comparisons below, or an extra that was removed and added back would
    // still count as reported.
    this.forgetWhatIsGone(booking, inCart);
    // The same object that the tally holds, so the assignments below are remembered for the next
    // call.
    const { reported } = this.tally;
    const stations = booking.journeys[0] && stationsOf(booking.journeys[0]);
    const items: EcommerceItem[] = [];

    // Compared by id, so swapping one car for another reports the new one, while a new price for
    // the same car does not.
    const car = inCart.car && inCart.car.itemId !== reported.carItemId ? inCart.car : undefined;
    if (car) items.push(buildRentalCarItem(booking, car, this.extras));
    const pets = (inCart.petSsrsToAdd ?? []).filter(({ ssrKey }) => !reported.petSsrKeys.has(ssrKey));
    // Without availability a pet is still reported, just without a price or journey.
    const offers = inCart.ssrAvailability ?? { journeySsrs: [], segmentSsrs: [] };
    items.push(...pets.map((pet) => buildPetCItem(booking, pet, offers)));
    // A price of 0 counts as not chosen, here as in `forgetWhatIsGone`.
    if (inCart.ofopPrice && !reported.ofop) items.push({ ...stations, item_id: 'OFOP', price: inCart.ofopPrice, quantity: 1 });
    if (inCart.tqby && !reported.tqby) items.push({ ...stations, item_id: 'priority_boarding', ...inCart.tqby });
    const hotel = inCart.hotel && hotelKeyOf(inCart.hotel) !== reported.hotelKey ? inCart.hotel : undefined;
    if (hotel) items.push(buildHotelItem(booking, hotel));
    if (!items.length) return;

    // Marked only now, because the checks above need the state from before this call.
    if (car) reported.carItemId = car.itemId;
    pets.forEach(({ ssrKey }) => reported.petSsrKeys.add(ssrKey));
    reported.ofop ||= !!inCart.ofopPrice;
    reported.tqby ||= !!inCart.tqby;
    if (hotel) reported.hotelKey = hotelKeyOf(hotel);
    // `car` and `hotel` are set only when they are new, so the taxes of an extra reported earlier
    // aren't added again.
    this.emitAddToCart(booking, items, getTotalTaxes(hotel?.selectedRoom?.totalTaxesAndFees ?? 0, car));
  }

  /** For a cart whose time to buy has run out. */
  sendExpirationEvent(booking: Booking | null | undefined) {
    // A missing booking throws here, whereas `sendCart` ignores it.
    if (!booking) throw new Error('Booking is required to send expiration event');
    this.tally.reset();
    pushEcommerce(this.analytics, 'remove_from_cart', getSharedEcommerceObject(booking, this.extras));
  }

  private forgetWhatIsGone(booking: Booking, { car, ofopPrice, tqby }: ExtrasInCart) {
    const { reported } = this.tally;
    if (!car) reported.carItemId = undefined;
    if (!ofopPrice) reported.ofop = false;
    if (!tqby) reported.tqby = false;
    // Pets are checked against the services in the booking, not against `petSsrsToAdd`: a reported
    // key is kept only while the booking has it.
    const booked = getSsrs(booking, { ssrCodes: [SsrCode.PetInCabin] }).map(({ ssrKey }) => ssrKey);
    // A Set allows entries to be deleted while it is being iterated.
    for (const key of reported.petSsrKeys) if (!booked.includes(key)) reported.petSsrKeys.delete(key);
  }

  private emitAddToCart(booking: Booking, items: EcommerceItem[], extraTax = 0, options: SharedOptions = {}) {
    const shared = getSharedEcommerceObject(booking, this.extras, options);
    // The tally comes after the shared fields so that its value, tax and cart total win. `add`
    // changes the running totals, so it must run exactly once per event.
    pushEcommerce(this.analytics, 'add_to_cart', { ...shared, ...this.tally.add(booking, items, extraTax), items });
  }
}
