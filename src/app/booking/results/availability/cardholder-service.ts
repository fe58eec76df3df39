import { computed, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { distinctUntilChanged, filter, forkJoin, map, skip, switchMap, take, tap } from 'rxjs';
import { AvailabilityService } from '../../../core/availability/availability-service';
import type { BundleCode } from '../../../core/model/booking/booking-codes';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { StoreService } from '../../../core/state/store-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { StorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import type { AvailableFare } from '../fares/available-fares';
import { createAvailableFares, selectedFareOf, withOriginalPoints } from '../fares/available-fares';
import type { FarePrices } from '../fares/prices';
import { getBundlePointsCost } from '../fares/prices';
import type { SelectedFare } from '../fares/selected-fare';
import type { PricedAvailability } from './search-record';
import { SearchRecord } from './search-record';

// Identifies a flight across answers, since its keys differ in each one.
const flightOf = ({ designator }: AvailabilityJourney) =>
  [designator.origin, designator.destination, designator.departure, designator.arrival].join('-');

/** The payment page reads these to show how many points a card holder saves. */
const KEYS = {
  fare: StorageKey.CardholderOriginalBaseFarePoints,
  bundle: StorageKey.CardholderOriginalBundlePoints,
  outboundFare: StorageKey.CardholderOriginalOutboundBaseFarePoints,
  outboundBundle: StorageKey.CardholderOriginalOutboundBundlePoints,
  inboundFare: StorageKey.CardholderOriginalInboundBaseFarePoints,
  inboundBundle: StorageKey.CardholderOriginalInboundBundlePoints,
} as const;

/** Knows the regular prices of the flights that holders of the airline's credit card get for fewer points. */
@Injectable({ providedIn: 'root' })
export class CardholderService {
  private readonly availabilityService = inject(AvailabilityService);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);
  private readonly isEnabled = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.CardholderIncentivePricing);
  private readonly found = inject(SearchRecord).found;

  /** Emits when the prices in points change, because a card holder has signed in or out. */
  readonly pointsChanged$ = this.store.isCardHolder$.pipe(
    distinctUntilChanged(),
    skip(1),
    filter(() => this.isEnabled()),
  );
  /** Whether the app knows if the signed-in traveller gets card holder prices. */
  readonly isKnown$ = this.store.hasGottenCardholderData$.pipe(map((isKnown) => isKnown || !this.isEnabled()));

  /** The last search's results at regular prices; null unless a card holder searched in points. */
  readonly preDiscountAvailability = computed(() => this.found()?.preDiscountAvailability ?? null);
  private readonly originalJourneys = computed(
    () => new Map(journeysOf(this.preDiscountAvailability()).map((journey) => [flightOf(journey), journey])),
  );

  constructor() {
    this.store.tokenExpired$.pipe(takeUntilDestroyed()).subscribe(() => this.forget(Object.values(KEYS)));
  }

  getIsCardholderDiscount(loyalty: LoyaltyFilter) {
    return this.isEnabled() && loyalty === LoyaltyFilter.PointsOnly && !!this.preDiscountAvailability();
  }

  /** Searches at the traveller's own prices, which go into the store. For a card holder in points, also searches at regular prices. */
  getAvailability(request: AvailabilityRequest, passengerKeys: readonly string[]): Observable<PricedAvailability> {
    const isInPoints = this.isEnabled() && request.filters?.loyalty === LoyaltyFilter.PointsOnly;
    return this.store.isCardHolder$.pipe(
      map((isCardHolder) => isCardHolder && isInPoints),
      distinctUntilChanged(),
      // Searches again if the traveller turns out to be a card holder in the meantime.
      switchMap((hasOwnPrices) => (hasOwnPrices ? this.findBothPrices(request, passengerKeys) : this.findPrices(request, passengerKeys))),
      take(1),
    );
  }

  enrichFaresWithOriginalPrices(fares: readonly AvailableFare[], journey: AvailabilityJourney, bundlesAsPoints: boolean): AvailableFare[] {
    return withOriginalPoints(fares, this.originalFaresOf(journey), bundlesAsPoints);
  }

  /** The chosen fare at its regular price; null if that isn't known. */
  getOriginalFare(journey: AvailabilityJourney | null | undefined, fare: SelectedFare | null): SelectedFare | null {
    const originals = journey && fare ? this.originalFaresOf(journey) : [];
    const original = originals.find(({ bundleCode, fareKey }) => bundleCode === (fare!.bundleCode as BundleCode) && fareKey);
    return original ? selectedFareOf(original) : null;
  }

  /** Stores the regular prices of the chosen fares for the payment page. `inbound` is undefined if there is no return journey. */
  persistOriginalPointsPrice(guests: number, bundlesAsPoints: boolean, outbound: FarePrices | null, inbound?: FarePrices | null) {
    if (!this.preDiscountAvailability()) return this.forget(Object.values(KEYS));
    const [out, back] = [outbound, inbound].map((fare) => ({
      fare: (fare?.farePoints ?? 0) * guests,
      bundle: bundlesAsPoints ? getBundlePointsCost(fare?.bundlePrice ?? 0) * guests : 0,
    })) as [Record<'fare' | 'bundle', number>, Record<'fare' | 'bundle', number>];
    this.storage.setItem(KEYS.fare, out.fare + back.fare);
    this.storage.setItem(KEYS.bundle, out.bundle + back.bundle);
    this.storage.setItem(KEYS.outboundFare, out.fare);
    this.storage.setItem(KEYS.outboundBundle, out.bundle);
    if (inbound === undefined) return this.forget([KEYS.inboundFare, KEYS.inboundBundle]);
    this.storage.setItem(KEYS.inboundFare, back.fare);
    this.storage.setItem(KEYS.inboundBundle, back.bundle);
  }

  private originalFaresOf(journey: AvailabilityJourney): AvailableFare[] {
    const [availability, original] = [this.preDiscountAvailability(), this.originalJourneys().get(flightOf(journey))];
    return availability && original ? createAvailableFares({ availability, journey: original, guests: 0 }) : [];
  }

  private findPrices(request: AvailabilityRequest, passengerKeys: readonly string[]): Observable<PricedAvailability> {
    return this.availabilityService
      .getAvailability(request, passengerKeys)
      .pipe(map((availability) => ({ availability, preDiscountAvailability: null })));
  }

  private findBothPrices(request: AvailabilityRequest, passengerKeys: readonly string[]): Observable<PricedAvailability> {
    const own = { ...request, isCardholder: true };
    return forkJoin({
      // The service may remove the codes from the request it is given.
      availability: this.availabilityService.getAvailability(own, passengerKeys).pipe(tap(() => (request.codes = own.codes))),
      preDiscountAvailability: this.availabilityService.getAvailabilityWithoutStoreUpdate(
        { ...request, isCardholder: false },
        passengerKeys,
      ),
    });
  }

  private forget(keys: StorageKey[]) {
    for (const key of keys) this.storage.removeItem(key);
  }
}
