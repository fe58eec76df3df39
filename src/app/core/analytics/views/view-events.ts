/*
 * Turns the offers on screen into `view_item` and `view_promotion` events, which `pushEcommerce`
 * passes on with the analytics service. Fares and promotions arrive from the caller together with
 * their context, while the insurance offer takes its booking from the store's snapshot. The class
 * remembers what it has sent: fares as a growing set of keys, promotions as one string for the
 * latest list. Insurance has no such memory, so each call with a valid premium and a booked
 * journey sends another event.
 */
import { inject, Injectable } from '@angular/core';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import type { Booking, Journey } from '../../model/booking/booking';
import { BundleCode } from '../../model/booking/booking-codes';
import type { Availability, AvailabilityJourney } from '../../model/flights/availability';
import type { AvailabilityRequest } from '../../model/flights/availability-request';
import { StoreService } from '../../state/store-service';
import type { EcommerceItem } from '../ecommerce/ecommerce-item';
import { buildInsuranceItem } from '../ecommerce/insurance-item';
import { analyticsTime } from '../ecommerce/journey-parameters';
import { pushEcommerce } from '../ecommerce/push-ecommerce';
import { SelectedExtras } from '../ecommerce/selected-extras';
import { getBasis, getPaxCounts, getSharedEcommerceObject } from '../ecommerce/shared-parameters';
import { countSearchedGuests } from '../search/searched-guests';
import type { FareBasis, OfferedFare } from './fare-item';
import { buildFareItem, isWithoutBundle } from './fare-item';

/** The search that found a journey, and how its fares are shown. */
export interface JourneyView extends FareBasis {
  availability: Pick<Availability, 'currencyCode'>;
  availabilityRequest: AvailabilityRequest;
  isRoundTrip: boolean;
  /** Shows only the bare fare. */
  onlyNoBundle: boolean;
  rateSource?: string | null;
}

/** Reports the offers that travellers see, each of them once. */
@Injectable({ providedIn: 'root' })
export class ViewEvents {
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly extras = inject(SelectedExtras, { optional: true });
  private readonly store = inject(StoreService);
  /** The fares reported so far, by journey and bundle. Cleared for a new search. */
  readonly cachedSentFareKeys = new Set<string>();
  /**
   * Holds just the latest list, so showing list A, then B, then A again sends three events.
   */
  private lastPromotions = '';

  sendJourneyViewItemEvent(fares: readonly OfferedFare[] | null | undefined, journey: AvailabilityJourney, view: JourneyView) {
    // Journey `J` with bundle `B` gives `J+B`, and a fare without a bundle code gives `J+`. The
    // same bundle on another journey therefore still counts as unseen.
    const keyOf = ({ bundleCode }: OfferedFare) => `${journey.journeyKey}+${bundleCode ?? ''}`;
    // A fare that is filtered out here isn't marked as sent, so a sold-out one is reported if a
    // later call brings it with seats.
    const shown = (fares ?? []).filter(
      (fare) =>
        fare.finalAvailableCount > 0 &&
        (!view.onlyNoBundle || fare.bundleCode === (BundleCode.NO as string)) &&
        !this.cachedSentFareKeys.has(keyOf(fare)),
    );
    if (!shown.length) return;
    // The keys are added after the filter has finished, so it compares with earlier calls only:
    // two fares with the same key in one call both go out.
    shown.forEach((fare) => this.cachedSentFareKeys.add(keyOf(fare)));

    const { availability, availabilityRequest: request, isRoundTrip, isPoints, pointValue, rateSource } = view;
    // Searches all fares rather than `shown`, so a fare without a bundle still supplies its price
    // when it is sold out or was reported before. `fares` can't be null here, because `shown`
    // would then be empty.
    const baseFarePrice = fares!.find(isWithoutBundle)?.farePrice ?? 0;
    pushEcommerce(this.analytics, 'view_item', {
      ...countSearchedGuests(request),
      origin: request.origin,
      destination: request.destination,
      departure_date: request.beginDate,
      return_date: request.endDate,
      currency: availability.currencyCode,
      ...getBasis(!!isPoints, pointValue ?? null, rateSource ?? null),
      items: shown.map((fare) => buildFareItem(fare, baseFarePrice, journey, request, isRoundTrip, view)),
    });
  }

  /** Returns whether the event was sent, which requires a price and a booking. */
  sendInsuranceViewItemEvent(premium: number | null | undefined): boolean {
    const { booking } = this.store.snapshot();
    // `!premium` stops null, undefined, 0 and NaN alike.
    if (!premium || premium < 0 || !booking?.journeys.length) return false;
    const shared = getSharedEcommerceObject(booking, this.extras);
    pushEcommerce(this.analytics, 'view_item', { ...shared, items: [buildInsuranceItem(booking, premium)] });
    return true;
  }

  /** `listSource` names the system that chose the promotions. The same ones are not reported again. */
  sendViewPromotionEvent(booking: Booking, listSource: string, items: readonly EcommerceItem[], journey: Journey) {
    const identities = items.map(({ item_id, item_variant, index, price }) => [item_id, item_variant, index, price].join('|'));
    // The locator is part of the comparison, so the same promotions count as new for another
    // booking, as they do in another order or at another price.
    const promotions = [booking.recordLocator, listSource, ...identities].join('::');
    // An empty list leaves `lastPromotions` untouched: the same list before and after it is
    // reported once.
    if (!items.length || promotions === this.lastPromotions) return;
    this.lastPromotions = promotions;
    const { designator } = journey;
    pushEcommerce(this.analytics, 'view_promotion', {
      list_source: listSource,
      record_locator: booking.recordLocator,
      origin: designator.origin,
      destination: designator.destination,
      departure_date: analyticsTime(designator.departure),
      return_date: booking.journeys.length > 1 ? analyticsTime(booking.journeys.at(-1)!.designator.arrival) : '',
      ...getPaxCounts(booking),
      currency: 'USD',
      booking_date: analyticsTime(booking.info?.bookedDate),
      paid_status: booking.info?.paidStatus,
      items,
    });
  }
}
