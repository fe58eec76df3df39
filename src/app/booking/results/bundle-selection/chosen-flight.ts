/*
 * Works out which direction is being chosen from the router's address, then derives that journey's
 * fares from the shared search state. Journey, prices, seats and passenger counts are read from
 * the availability helper, so this class keeps no copy of the selection. The fares pass through a
 * fixed chain: create, set relative amounts, add original prices, fill up the list. The selected
 * fare and the analytics event both build on that result.
 */
import { computed, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ViewEvents } from '../../../core/analytics/views/view-events';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { EquipmentType, isNonVelmarA220 } from '../../../core/model/flights/equipment';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { CardholderService } from '../availability/cardholder-service';
import { ChosenTripService } from '../availability/chosen-trip-service';
import type { AvailableFare } from '../fares/available-fares';
import { canSeatEverybody, createAvailableFares, setRelativeBundleAmounts, unavailableFare } from '../fares/available-fares';
import { getRewardMultiplier } from '../fares/reward-multiplier';

/** The flight whose bundle is being chosen, and its fares. The page's address says whether it is outbound or return. */
@Injectable()
export class ChosenFlight {
  private readonly search = inject(AvailabilityHelperService);
  private readonly cardholder = inject(CardholderService);
  private readonly chosenTrip = inject(ChosenTripService);
  private readonly analytics = inject(ViewEvents);

  /**
   * Read once, when the instance is created, and not updated by later navigation. It must stay
   * above `direction`, whose initializer uses it.
   */
  readonly isOutbound = inject(Router).url.startsWith(MobileBookingRoutes.Outbound);
  readonly direction = this.search.direction(this.isOutbound);
  readonly journey = this.direction.selectedJourney;
  readonly hasNonVelmarFrame = computed(() => isNonVelmarA220(this.journey()));
  /**
   * Undefined rather than false while no journey is selected. One leg of this type in one segment
   * is enough.
   */
  readonly hasA220Segment = computed(() =>
    this.journey()?.segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220)),
  );

  readonly fares = computed((): AvailableFare[] => {
    const [availability, journey] = [this.search.availability(), this.journey()];
    if (!availability || !journey) return [];
    // Looked up by journey key, so it is undefined if there are no counts for this journey.
    const openSeats = this.search.openSeatCounts()[journey.journeyKey];
    const fares = createAvailableFares({ availability, journey, guests: this.search.paxNeedingSeatCount(), openSeats });
    // In points the fares go on as created; the relative amounts are set only for the other
    // loyalty types.
    const shown = this.isInPoints() ? fares : setRelativeBundleAmounts(fares);
    const priced = this.cardholder.enrichFaresWithOriginalPrices(shown, journey, this.search.displayBundlesAsPoints());
    // Shows a card that says Qirest isn't available if the aircraft doesn't have it.
    return priced.length === 3 ? [...priced, unavailableFare(journey.journeyKey, BundleCode.QIREST)] : priced;
  });
  /** The fare with the chosen bundle. It may be missing from newer prices. */
  readonly fare = computed(() => {
    const code = this.direction.selectedFare()?.bundleCode;
    return this.fares().find((fare) => fare.bundleCode === code && canSeatEverybody(fare));
  });

  /**
   * Sends nothing unless the journey, the availability and the request are all present. Call it
   * after these have loaded, because it doesn't wait or retry.
   */
  reportView() {
    const [journey, availability, availabilityRequest] = [this.journey(), this.search.availability(), this.search.availabilityRequest()];
    if (!journey || !availability || !availabilityRequest) return;
    const { monetary, points } = this.chosenTrip.getTotalFareCost();
    const isPoints = this.isInPoints();
    // The multiplier and its source depend on both totals, so these are fetched first.
    const { multiplier: pointValue, rateSource } = getRewardMultiplier(isPoints, monetary, points);
    const basis = { isRoundTrip: this.search.isRoundTrip(), onlyNoBundle: false, isPoints, pointValue, rateSource };
    this.analytics.sendJourneyViewItemEvent(this.fares(), journey, { availability, availabilityRequest, ...basis });
  }

  private isInPoints() {
    return this.search.loyaltyType() === LoyaltyFilter.PointsOnly;
  }
}
