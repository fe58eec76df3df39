import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, of, switchMap, takeUntil, tap, throwError } from 'rxjs';
import { CartEvents } from '../../../core/analytics/cart/cart-events';
import type { TripToSell } from '../../../core/booking/trip-to-sell';
import type { Booking, Journey } from '../../../core/model/booking/booking';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { technologyDevelopmentChargeAmount } from '../../../core/model/money/fares';
import type { StationInformationMap } from '../../../core/model/resources';
import { StoreService } from '../../../core/state/store-service';
import { StationDataAccessService } from '../../../core/stations/station-data-access-service';
import { ErrorService } from '../../../platform/errors/error-service';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { ChosenTripService } from '../availability/chosen-trip-service';
import { SearchRecord } from '../availability/search-record';
import { getRewardMultiplier } from '../fares/reward-multiplier';
import { InternationalService, isSubjectToGovtApproval } from '../international-service';
import { BundleRefusal, TAKES_NO_FLEX } from './bundle-refusal';
import { TripSaleService } from './trip-sale-service';

export interface SoldTrip {
  booking: Booking;
  /** By station code. */
  stationInformation: StationInformationMap;
}

const chargeOf = ({ segments }: Journey) => technologyDevelopmentChargeAmount(segments[0]?.fares?.[0]?.passengerFares?.[0]?.serviceCharges);

/** Sells the chosen flights, then the bundle for each of them. */
@Injectable({ providedIn: 'root' })
export class AvailabilitySelectionService {
  private readonly search = inject(AvailabilityHelperService);
  private readonly record = inject(SearchRecord);
  private readonly chosenTrip = inject(ChosenTripService);
  private readonly sale = inject(TripSaleService);
  private readonly refusal = inject(BundleRefusal);
  private readonly stations = inject(StationDataAccessService);
  private readonly international = inject(InternationalService);
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly router = inject(Router);
  private readonly analytics = inject(CartEvents);
  private readonly errors = inject(ErrorService);

  /** Whether a flight is chosen and its bundle comes next. For the return flight, the outbound bundle must be chosen too. */
  hasRequiredDataForBundleSelection(isOutbound: boolean) {
    const isChosen = !!this.search.direction(isOutbound).selectedJourney() && (isOutbound || !!this.search.outbound.selectedFare());
    // In another tab, the traveller may have searched flights for a booked trip since.
    return isChosen && !!this.record.ownRequest();
  }

  /** Stores the choice for one direction, so that it survives a restart. */
  keepChoice(isOutbound: boolean) {
    const { fare, selectedFare, agreedFare } = this.search.direction(isOutbound);
    const [flightKey, bundleKey] = isOutbound
      ? ([AppStorageKey.OutboundFlightKey, AppStorageKey.OutboundBundleKey] as const)
      : ([AppStorageKey.InboundFlightKey, AppStorageKey.InboundBundleKey] as const);
    this.storage.setItem(bundleKey, selectedFare()?.bundleCode);
    this.storage.setItem(flightKey, fare());
    if (isOutbound) this.storage.setItem(AppStorageKey.OutboundAgreedFare, agreedFare());
  }

  /**
   * Sells the chosen trip in place of the session's booking. If a bundle can't be sold, the traveller decides how to continue.
   * `isNewBookingFlow` is for analytics.
   */
  sellTrip(isNewBookingFlow = false): Observable<SoldTrip> {
    return defer(() => {
      if (!this.chosenTrip.canSellTrip()) throw new Error('sellTrip failed');
      // Read before the sale, because another tab may start a new search in the meantime.
      const [journeys, bundles, { url }] = [this.chosenJourneys(), this.chosenBundles(), this.router];
      return this.sale.sellAnew(this.buildSellTripRequest()).pipe(
        switchMap((sold) => {
          this.international.setGovtApprovalRequired(isSubjectToGovtApproval(journeys));
          return forkJoin({
            // The sale succeeds even if the names of the stations can't be loaded.
            stationInformation: this.stations.getBookingStationInformation(sold, true).pipe(catchError(() => of({}))),
            booking: this.sale.sellBundles(
              sold,
              (i) => bundles[i],
              false,
              (i) => this.refusal.ask(!i, url),
            ),
            // The traveller may discard the trip on another page.
          }).pipe(takeUntil(this.store.bookingReset$));
        }),
        tap(({ booking }) => this.reportSale(booking, isNewBookingFlow)),
        catchError((failure: unknown) => (failure === TAKES_NO_FLEX ? this.sellTrip(isNewBookingFlow) : throwError(() => failure))),
      );
    });
  }

  buildSellTripRequest(): TripToSell {
    const { passengers, infantCount = 0, codes } = this.search.availabilityRequest()!;
    const [out, back] = [this.search.outbound.fare(), this.search.isRoundTrip() ? this.search.inbound.fare() : null];
    const loyalty = this.search.loyaltyType();
    return {
      preventOverlap: true,
      keys: [out, back].filter((key) => !!key),
      suppressPassengerAgeValidation: true,
      passengers: { ...passengers, residentCountry: 'US' },
      currencyCode: 'USD',
      infantCount,
      ...(codes?.sourceOrganization && { sourceOrganization: codes.sourceOrganization }),
      loyalty: loyalty === LoyaltyFilter.PreserveCurrent ? LoyaltyFilter.MonetaryOnly : loyalty,
    };
  }

  /** Clears the search and its choices. The next one starts in dollars. */
  clearSelections() {
    this.search.resetValues();
    this.search.changeLoyalty(LoyaltyFilter.MonetaryOnly);
    this.storage.removeItem(AppStorageKey.OutboundBundleKey);
    this.storage.removeItem(AppStorageKey.InboundBundleKey);
  }

  private chosenJourneys() {
    const { outbound, inbound, isRoundTrip } = this.search;
    return isRoundTrip() ? [outbound.selectedJourney(), inbound.selectedJourney()] : [outbound.selectedJourney()];
  }

  private chosenBundles() {
    return [this.search.outbound, this.search.inbound].map(({ selectedFare }) => selectedFare()?.bundleCode);
  }

  private reportSale(booking: Booking, isNewBookingFlow: boolean) {
    try {
      this.sendCart(booking, isNewBookingFlow);
    } catch (error) {
      // The trip is sold anyway.
      this.errors.processError(new Error('Analytics cart event not created properly'), { reason: error });
    }
  }

  private sendCart(booking: Booking, isNewBookingFlow: boolean) {
    const { monetary, points } = this.chosenTrip.getTotalFareCost();
    const charges = booking.journeys.reduce((sum, journey) => sum + chargeOf(journey), 0);
    const { multiplier, rateSource } = getRewardMultiplier((booking.breakdown?.pointsBalanceDue ?? 0) > 0, monetary, points, charges);
    if (multiplier && rateSource) this.store.loyaltyPointsRewardMultiplierSubject.next({ multiplier, rateSource });
    this.analytics.sendCart(booking, multiplier, rateSource, isNewBookingFlow);
  }
}
