import { inject, Injectable } from '@angular/core';
import { BundleCode, BUNDLES, soldBundleOf } from '../../../core/model/booking/bundles';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { ServiceChargeType } from '../../../core/model/wire-enums';
import { StoreService } from '../../../core/state/store-service';
import type { AvailableFare } from '../fares/available-fares';
import { canSeatEverybody, selectedFareOf } from '../fares/available-fares';
import { faresOfJourney, fareUnder, sumOfCharges } from '../fares/journey-fares';
import { pricePerGuest } from '../fares/prices';
import type { SelectedFare } from '../fares/selected-fare';
import { AvailabilityHelperService } from './availability-helper-service';
import type { TripDirection } from './trip-direction';

export enum PointsEligibility {
  ELIGIBLE,
  NOT_LOGGED_IN,
  INSUFFICIENT_POINTS,
  NOT_LOYALTY_BOOKING,
}

/** The next higher bundle, if it has a seat for every guest. */
export function findNextHighestFare(fare: SelectedFare, fares: readonly AvailableFare[]): SelectedFare | null {
  const code = BUNDLES[soldBundleOf(fare.bundleCode) ?? BundleCode.QIREST].next;
  if (!code) return fare;
  const offer = fares.find((each) => each.bundleCode === code && canSeatEverybody(each));
  return offer ? selectedFareOf(offer) : null;
}

/** Knows whether the chosen flights and bundles can be sold, and which upgrade to offer. */
@Injectable({ providedIn: 'root' })
export class ChosenTripService {
  private readonly search = inject(AvailabilityHelperService);
  private readonly store = inject(StoreService);
  /** The trip for which an upgrade has already been offered. One offer is enough. */
  private offeredFor: string | null = null;

  getLoyaltyBookingStatus(): PointsEligibility {
    const isInPoints = [LoyaltyFilter.PointsOnly, LoyaltyFilter.PointsAndMonetary].includes(this.search.loyaltyType());
    if (!isInPoints) return PointsEligibility.NOT_LOYALTY_BOOKING;
    if (!this.store.userSubject.value || !this.store.auth0TokenSubject.value) return PointsEligibility.NOT_LOGGED_IN;
    return this.hasSufficientPts() ? PointsEligibility.ELIGIBLE : PointsEligibility.INSUFFICIENT_POINTS;
  }

  /** An unknown balance is -1 and covers nothing. */
  hasSufficientPts(extraPoints = 0) {
    return this.store.loyaltyPointsSubject.value >= this.search.total().points + extraPoints;
  }

  canSellTrip() {
    const isPayable = [PointsEligibility.ELIGIBLE, PointsEligibility.NOT_LOYALTY_BOOKING].includes(this.getLoyaltyBookingStatus());
    return isPayable && this.directions().every(({ fare }) => !!fare());
  }

  /** The price of the chosen fares for all guests in both currencies, without bundles. It shows what a point is worth. */
  getTotalFareCost() {
    const costs = this.directions().map((direction) => {
      const fare = direction.selectedFare();
      return {
        monetary:
          fare && !fare.farePoints ? fare.farePrice : this.chargeOf(direction, LoyaltyFilter.MonetaryOnly, ServiceChargeType.FarePrice),
        points: fare?.farePoints || this.chargeOf(direction, LoyaltyFilter.PointsOnly, ServiceChargeType.FarePoints),
      };
    });
    const sum = (currency: 'monetary' | 'points') =>
      costs.reduce((total, cost) => total + cost[currency], 0) * this.search.paxNeedingSeatCount();
    return { monetary: sum('monetary'), points: sum('points') };
  }

  /** Returns the next higher bundle if it should be offered now: only once per trip, and only if the traveller's points cover it. */
  checkForUpsell(fare: SelectedFare, fares: readonly AvailableFare[]): SelectedFare | null {
    const { origin, destination, beginDate, endDate } = this.search.availabilityRequest() ?? {};
    const trip = [origin, destination, beginDate, endDate].join();
    if (trip === this.offeredFor || ![BundleCode.NO, BundleCode.QIRA].includes(fare.bundleCode as BundleCode)) return null;
    const [guests, bundlesAsPoints] = [this.search.paxNeedingSeatCount(), this.search.displayBundlesAsPoints()];
    const offer = findNextHighestFare(fare, fares);
    if (!offer) return null;
    const [now, then] = [fare, offer].map((each) => pricePerGuest(each, bundlesAsPoints).points);
    if (bundlesAsPoints && !this.hasSufficientPts((then! - now!) * guests)) return null;
    this.offeredFor = trip;
    return offer;
  }

  /** After a sale, an upgrade can be offered for the same trip again. */
  resetUpsellData() {
    this.offeredFor = null;
  }

  private directions() {
    return this.search.isRoundTrip() ? [this.search.outbound, this.search.inbound] : [this.search.outbound];
  }

  /** Looks up the chosen fare in the stored results of a currency, if the traveller has searched in it. */
  private chargeOf({ selectedFare, selectedJourney }: TripDirection, loyalty: LoyaltyFilter, type: ServiceChargeType) {
    const { availability } = this.search.resultsIn(loyalty);
    const [fare, journey] = [selectedFare(), selectedJourney()];
    if (!availability || !fare || !journey) return 0;
    const fares = faresOfJourney(availability, journey);
    return sumOfCharges(fareUnder(fare.bundleCode, fares), type);
  }
}
