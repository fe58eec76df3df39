import { computed, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { distinctUntilChanged, filter, forkJoin, map, skip, switchMap, take, tap } from 'rxjs';
import { AvailabilityService } from '../../../core/availability/availability-service';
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
import { createAvailableFares, withOriginalPoints } from '../fares/available-fares';
import type { FarePrices } from '../fares/prices';
import { getBundlePointsCost } from '../fares/prices';
import type { SelectedFare } from '../fares/selected-fare';
import { getSelectedFare } from '../fares/selected-fare';
import type { PricedAvailability } from './search-record';
import { SearchRecord } from './search-record';

// The same flight has other keys in another answer.
const flightOf = ({ designator }: AvailabilityJourney) =>
  [designator.origin, designator.destination, designator.departure, designator.arrival].join('-');

/** What the payment page reads to tell how many points a card holder saves. */
const KEYS = {
  fare: StorageKey.CardholderOriginalBaseFarePoints,
  bundle: StorageKey.CardholderOriginalBundlePoints,
  outboundFare: StorageKey.CardholderOriginalOutboundBaseFarePoints,
  outboundBundle: StorageKey.CardholderOriginalOutboundBundlePoints,
  inboundFare: StorageKey.CardholderOriginalInboundBaseFarePoints,
  inboundBundle: StorageKey.CardholderOriginalInboundBundlePoints,
};

/** Holders of the airline's credit card pay fewer points. Knows what everybody else would pay for the same flights. */
@Injectable({ providedIn: 'root' })
export class CardholderService {
  private readonly availabilityService = inject(AvailabilityService);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);
  private readonly isEnabled = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.CardholderIncentivePricing);
  private readonly found = inject(SearchRecord).found;

  /** Tells whoever has searched in points that they are others from now on: a card holder has signed in, or has left. */
  readonly pointsChanged$ = this.store.isCardHolder$.pipe(
    distinctUntilChanged(),
    skip(1),
    filter(() => this.isEnabled()),
  );
  /** Whether it is known what the traveller who has signed in pays. */
  readonly isKnown$ = this.store.hasGottenCardholderData$.pipe(map((isKnown) => isKnown || !this.isEnabled()));

  /** What the last search found at everybody's prices; null when it wasn't one in a card holder's points. */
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

  /** Searches at the traveller's own prices, which go into the store, and for a card holder's points at everybody's too. */
  getAvailability(request: AvailabilityRequest, passengerKeys: readonly string[]): Observable<PricedAvailability> {
    const isInPoints = this.isEnabled() && request.filters?.loyalty === LoyaltyFilter.PointsOnly;
    return this.store.isCardHolder$.pipe(
      map((isCardHolder) => isCardHolder && isInPoints),
      distinctUntilChanged(),
      // Who turns out to hold the card meanwhile is asked for again.
      switchMap((hasOwnPrices) => (hasOwnPrices ? this.findBothPrices(request, passengerKeys) : this.findPrices(request, passengerKeys))),
      take(1),
    );
  }

  enrichFaresWithOriginalPrices(fares: readonly AvailableFare[], journey: AvailabilityJourney, bundlesAsPoints: boolean): AvailableFare[] {
    const availability = this.preDiscountAvailability();
    const original = this.originalJourneys().get(flightOf(journey));
    if (!availability || !original) return [...fares];
    return withOriginalPoints(fares, createAvailableFares({ availability, journey: original, guests: 0 }), bundlesAsPoints);
  }

  /** The chosen fare at everybody's price; null when that isn't known. */
  getOriginalFare(journey: AvailabilityJourney | null | undefined, fare: SelectedFare | null): SelectedFare | null {
    const availability = this.preDiscountAvailability();
    const original = journey && this.originalJourneys().get(flightOf(journey));
    return availability && original && fare ? getSelectedFare(availability, original, fare.bundleCode) : null;
  }

  /** Keeps everybody's price of the chosen fares for the payment page. Without a return journey `inbound` is left out. */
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

  private findPrices(request: AvailabilityRequest, passengerKeys: readonly string[]): Observable<PricedAvailability> {
    return this.availabilityService
      .getAvailability(request, passengerKeys)
      .pipe(map((availability) => ({ availability, preDiscountAvailability: null })));
  }

  private findBothPrices(request: AvailabilityRequest, passengerKeys: readonly string[]): Observable<PricedAvailability> {
    const own = { ...request, isCardholder: true };
    return forkJoin({
      // It may take the codes out of its request.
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
