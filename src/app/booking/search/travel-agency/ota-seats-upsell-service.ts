/*
 * Keeps what is needed to move an agency's No Flex booking to Qira, tells pages whether to offer
 * it, and carries it out. The keys come from setQiraUpgradeKeys, called from outside or by the
 * lookup that runs when a matching booking appears without them. They share one subject with the
 * flag that the offer has been shown, so shouldShowUpsell$ follows every change. The keys must be
 * set before applyQiraUpgrade is subscribed to, or it fails.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  map,
  startWith,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { AvailabilityService } from '../../../core/availability/availability-service';
import type { BookingReply } from '../../../core/booking/booking-data-service';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import type { JourneyFareKey } from '../../../core/booking/trip-to-sell';
import { tripForGuestsOf } from '../../../core/booking/trip-to-sell';
import type { Booking } from '../../../core/model/booking/booking';
import { BundleCode, ProductClass } from '../../../core/model/booking/booking-codes';
import { allJourneysOnProductClass } from '../../../core/model/booking/booking-predicates';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { getAvailabilityRequestFromBooking } from '../../../core/model/flights/availability-request';
import { StoreService } from '../../../core/state/store-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { TripSaleService } from '../../results/sale/trip-sale-service';
import { buildFareKeys, computeNoFlexUpgradePrice, journeyFlightDesignators, matchJourneysByFlightNumbers } from './agency-flights';
import { countSearchGuests } from './agency-link';

interface Upgrade {
  qiraUpgradeKeys: readonly JourneyFareKey[];
  /** Sold again if the upgrade fails. */
  noFlexFallbackKeys: readonly JourneyFareKey[];
  /**
   * Passed on with both the upgrade and the fallback sale, so the new trip keeps its agency.
   */
  sourceOrganization?: string | null;
  isShown: boolean;
}

const NO_UPGRADE: Upgrade = { qiraUpgradeKeys: [], noFlexFallbackKeys: [], isShown: false };

/**
 * Being a type predicate, it also lets the filter below pass on a booking that can't be null.
 */
const isNoFlexFromAgency = (booking: Booking | null): booking is Booking =>
  booking?.sales?.source?.organizationCode === 'ota' && allJourneysOnProductClass(booking, ProductClass.NO);

/** Upgrades No Flex bookings from travel agencies to the Qira bundle, if that is on sale. */
@Injectable({ providedIn: 'root' })
export class OtaSeatsUpsellService {
  private readonly availability = inject(AvailabilityService);
  private readonly sale = inject(TripSaleService);
  private readonly bookings = inject(BookingDataService);
  private readonly store = inject(StoreService);
  private readonly flags = inject(FeatureFlagService);

  private readonly upgradeSubject = new BehaviorSubject(NO_UPGRADE);
  private readonly upgradeInProgressSubject = new BehaviorSubject(false);
  readonly upgradeInProgress$ = this.upgradeInProgressSubject.pipe(distinctUntilChanged());
  /**
   * Needs a value from all four sources before it emits. The flag starts as false, so a slow flag
   * means no offer rather than no answer.
   */
  readonly shouldShowUpsell$ = combineLatest([
    this.store.bookingNullable$,
    this.store.noFlexUpgradePrice$,
    this.flags.isEnabled(FeatureFlag.GoogleFlightsUpsell).pipe(startWith(false)),
    this.upgradeSubject,
  ]).pipe(
    map(
      ([booking, price, isEnabled, { qiraUpgradeKeys, isShown }]) =>
        isEnabled && !isShown && !!price && price > 0 && qiraUpgradeKeys.length > 0 && isNoFlexFromAgency(booking),
    ),
    distinctUntilChanged(),
  );

  /**
   * Compares bookings by presence and record locator, so other changes to the same booking don't
   * repeat the lookup. Errors are caught inside switchMap; caught outside, the first failed lookup
   * would end the subscription for later bookings too.
   */
  constructor() {
    // After a restart the app has the booking, but not its upgrade options.
    this.store.bookingNullable$
      .pipe(
        distinctUntilChanged((one, other) => !!one === !!other && one?.recordLocator === other?.recordLocator),
        filter(isNoFlexFromAgency),
        filter(() => !this.upgradeSubject.value.qiraUpgradeKeys.length),
        switchMap((booking) => this.restoreUpsellContext(booking).pipe(catchError(() => EMPTY))),
      )
      .subscribe();
  }

  setQiraUpgradeKeys(
    qiraUpgradeKeys: readonly JourneyFareKey[],
    sourceOrganization: string | null | undefined,
    noFlexFallbackKeys: readonly JourneyFareKey[] = [],
  ) {
    // New keys also clear the shown flag, so the offer can appear again.
    this.upgradeSubject.next({ qiraUpgradeKeys, noFlexFallbackKeys, sourceOrganization, isShown: false });
  }

  markUpsellShown() {
    // Keeps the keys, which applyQiraUpgrade still needs after the offer has appeared.
    this.upgradeSubject.next({ ...this.upgradeSubject.value, isShown: true });
  }

  reset() {
    this.upgradeSubject.next(NO_UPGRADE);
  }

  /** Sells the trip again with the Qira bundle or, if that fails, as it was. The returned booking's fares show which. */
  applyQiraUpgrade(booking: Booking): Observable<BookingReply> {
    // Reads the keys on subscription, not when the method is called, and turns the throw below
    // into an error of the observable.
    return defer(() => {
      const { qiraUpgradeKeys, noFlexFallbackKeys, sourceOrganization } = this.upgradeSubject.value;
      if (!qiraUpgradeKeys.length) throw new Error('No cached Qira upgrade keys');
      const sell = (keys: readonly JourneyFareKey[]) => this.sale.sellAnew({ ...tripForGuestsOf(booking, [...keys]), sourceOrganization });
      this.upgradeInProgressSubject.next(true);
      // A failure of either the sale or the bundles leads to the fallback. Without fallback keys
      // the original error is passed on, and a failing fallback passes on its own. Finalize ends
      // the progress state on success, error and unsubscribing alike.
      return sell(qiraUpgradeKeys).pipe(
        switchMap((sold) => this.sale.sellBundles(sold, () => BundleCode.QIRA, true)),
        catchError((failure: unknown) => (noFlexFallbackKeys.length ? sell(noFlexFallbackKeys) : throwError(() => failure))),
        switchMap(() => this.bookings.getBookingFromState()),
        finalize(() => this.upgradeInProgressSubject.next(false)),
      );
    });
  }

  /** Looks up the upgrade options for the booking again, without changing the traveller's own search. */
  restoreUpsellContext(booking: Booking) {
    const request = getAvailabilityRequestFromBooking(booking);
    return this.availability.getAvailabilityWithoutStoreUpdate(request).pipe(
      tap((availability) => {
        if (!availability) return;
        // A one-way booking leaves inbound undefined, which the matching treats as no return
        // flights.
        const [outbound, inbound] = booking.journeys.map(journeyFlightDesignators);
        const journeys = matchJourneysByFlightNumbers(availability, outbound ?? [], inbound);
        // A journey that is no longer found is undefined in the list. The keys and the price then
        // stay as they were.
        if (!journeys.every(Boolean)) return;
        const keysOf = (productClass: ProductClass) =>
          buildFareKeys(availability, journeys, () => productClass, countSearchGuests(request.passengers));
        // Each list is complete or empty: if one of two journeys lacks Qira seats for all guests,
        // there are no upgrade keys and no offer. An empty No Flex list only removes the fallback.
        this.setQiraUpgradeKeys(keysOf(ProductClass.G), booking.sales?.source?.organizationCode, keysOf(ProductClass.NO));
        // The price is null if Qira costs nothing extra, which hides the offer even when there are
        // keys.
        this.store.noFlexUpgradePriceSubject.next(computeNoFlexUpgradePrice(availability, journeys, request.passengers));
      }),
    );
  }
}
