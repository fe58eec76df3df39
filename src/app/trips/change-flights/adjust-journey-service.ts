import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  catchError,
  defaultIfEmpty,
  defer,
  filter,
  finalize,
  first,
  forkJoin,
  from,
  map,
  merge,
  of,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { MovedJourneys } from '../../booking/extras/pets/moved-journeys';
import { journeySeatsMovedCheck } from '../../booking/seats/lost-seats';
import { BookingInitService } from '../../core/api/booking-init-service';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { newsOf, TRIP_CHANGED } from '../../core/booking/news-of';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import { PendingCommit } from '../../core/booking/pending-commit';
import { TripInHand } from '../../core/booking/trip-in-hand';
import type { Journey } from '../../core/model/booking/booking';
import { LoyaltyFilter } from '../../core/model/booking/request-codes';
import type { SsrCode } from '../../core/model/booking/ssr-codes';
import type { AvailabilityJourney } from '../../core/model/flights/availability';
import { subtractAmounts } from '../../core/model/money/amounts';
import { getBookingBuddyDiscount } from '../../core/model/money/buddy-discount';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import type { PaymentSummary } from '../../payment/changes/payment-summary';
import { PaymentSummaryService } from '../../payment/changes/payment-summary-service';
import { ErrorService } from '../../platform/errors/error-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { ModalController } from '../../ui/modal/modal-controller';
import type { AdjustedFare, AdjustJourneyConfig } from './adjusted-journey';
import { ChangeSettlement, settlementOf } from './change-settlement';
import type { AdjustedTrip } from './changeable-trips';
import { ChangeableTrips, isFreeToChange } from './changeable-trips';
import type { FareProperties } from './fare-properties';
import { calculateFareProperties, shouldUseMoveTrip } from './fare-properties';
import type { WaiverMatch } from './matching-waiver';
import { findMatchingWaiver } from './matching-waiver';
import { journeyHasSeats } from './moved-seats';
import { overtakes } from './new-flight/new-flight-refusal';
import type { OriginalPrice } from './original-prices';
import type { ChangeTotal } from './payment-summary-figures';
import { changeTotalOf, checkRepriceCondition, farePropertiesOf, getJourneyFarePriceDifferences } from './payment-summary-figures';
import { SessionJourneys } from './session-journeys';

/**
 * Holds one flight change, from the choice of the journeys to the page that confirms it. All lists are in the order of the booked journeys.
 */
@Injectable({ providedIn: 'root' })
export class AdjustJourneyService {
  private readonly session = inject(BookingInitService);
  private readonly trips = inject(ChangeableTrips);
  private readonly journeys = inject(SessionJourneys);
  private readonly tripInHand = inject(TripInHand);
  private readonly sessions = inject(SessionService);
  private readonly settlement = inject(ChangeSettlement);
  private readonly pending = inject(PendingCommit);
  private readonly outdated = inject(OutdatedTrip);
  private readonly moved = inject(MovedJourneys);
  private readonly summaries = inject(PaymentSummaryService);
  private readonly errors = inject(ErrorService);
  private readonly store = inject(StoreService);
  private readonly modals = inject(ModalController);
  private readonly navigation = inject(NavController);

  // Kept in the tab's session storage, so that the change continues after a reload.
  private readonly configCell = signal(readSession<AdjustJourneyConfig>(StorageKey.AdjustJourneyConfig));
  /** Null when no flight is being changed. */
  readonly adjustJourneyConfig = this.configCell.asReadonly();
  readonly adjustingEveryJourney = computed(() => !!this.adjustJourneyConfig()?.isAdjustingJourneyFlags?.every(Boolean));

  private readonly tripCell = signal<AdjustedTrip | null>(null);
  /** Includes the flight statuses and flags, the stations, and the choices that the airline offers. */
  readonly trip = this.tripCell.asReadonly();
  readonly committedBooking = computed(() => this.trip()?.booking ?? null);
  readonly committedBookingLoyaltyType = computed(() =>
    this.committedBooking()?.payments?.some(({ code }) => code === PaymentCode.FarePoints)
      ? LoyaltyFilter.PointsOnly
      : LoyaltyFilter.MonetaryOnly,
  );
  readonly buddyDiscount = computed(() => getBookingBuddyDiscount(this.committedBooking()));
  /** The session's booking. */
  readonly stateBooking = toSignal(this.store.bookingNullable$, { requireSync: true });

  private readonly waiverCell = signal<WaiverMatch | null>(null);
  readonly eligibleWaiverMatch = this.waiverCell.asReadonly();
  /** Whether a new flight close to the old date is free of charge. */
  readonly allowFareOverride = computed(() => !!this.eligibleWaiverMatch() || (!!this.trip() && isFreeToChange(this.trip()!)));
  private readonly waiversMissing = signal(false);
  /** Whether the change may be free of charge although its price is shown, because the waivers couldn't be read. */
  readonly mayBeFree = computed(() => this.waiversMissing() && !this.allowFareOverride());

  private readonly originalsCell = signal<readonly OriginalPrice[]>([]);
  /** The bundle that was bought for each journey, and the prices of fare and bundle for one guest. */
  readonly originalPrices = this.originalsCell.asReadonly();

  private readonly propertiesCell = signal<readonly FareProperties[]>([]);
  /** Calculated by the app until the airline's payment summary arrives. */
  readonly fareProperties = this.propertiesCell.asReadonly();
  readonly exchangeFlags = computed(() => this.fareProperties().map(({ exchange }) => exchange));
  /** For one guest. */
  readonly priceDiffs = computed(() => this.fareProperties().map(({ priceDiff }) => priceDiff));

  /** The journeys that the airline has moved in the session, rather than selling them again. */
  readonly movedFlags = computed(() => this.adjustJourneyConfig()?.sold?.movedFlags ?? []);
  /** Whether the session has the new flights in place of the booked ones. */
  readonly isSold = computed(() => {
    const { recordLocator } = this.committedBooking() ?? {};
    return this.movedFlags().length > 0 && !!recordLocator && this.stateBooking()?.recordLocator === recordLocator;
  });

  /** Whether the change is committed. After that, only the confirmation page still needs it. */
  readonly isDone = computed(() => !!this.adjustJourneyConfig()?.isDone);

  /** The session must not be reset during a sale, or it would end up with both the old and the new flights. */
  private readonly isSelling = new BehaviorSubject(false);
  private resetCount = 0;

  constructor() {
    merge(this.store.onLogOut$, this.outdated.left$).subscribe(() => this.end());
  }

  /** Opens the page on which the traveller selects the journeys to change. */
  beginAdjustJourney(getBookingRequest: BookingRequest, bookingKey: string): Observable<void> {
    return defer(async () => {
      this.end();
      this.keep({ getBookingRequest, bookingKey });
      if (await this.modals.getTop()) void this.modals.dismiss();
      void this.navigation.navigateForward(AdjustJourneyRoutes.SelectFlights);
    });
  }

  /** The page on which the first new flight is chosen. */
  initialAdjustJourneyRoute() {
    return this.adjustJourneyConfig()?.isAdjustingJourneyFlags?.[0] ? AdjustJourneyRoutes.Outbound : AdjustJourneyRoutes.Return;
  }

  setAdjustingJourneys(isAdjustingJourneyFlags: readonly boolean[]) {
    this.update({ isAdjustingJourneyFlags });
  }

  setAdjustedJourneys(newJourneys: readonly (AvailabilityJourney | undefined)[], newFares: readonly (AdjustedFare | undefined)[]) {
    this.update({ newJourneys, newFares });
  }

  /**
   * Reads the booking that is being changed, once for all pages. `resetSession` reads it again, because another flight may be free of charge
   * by now, and restores it in the session, without anything that was sold there.
   */
  initializeService(resetSession = false): Observable<AdjustedTrip> {
    return defer(() => {
      const config = this.adjustJourneyConfig();
      if (!config) return throwError(() => new Error('No flight is being changed.'));
      const { getBookingRequest, bookingKey } = config;
      const known = this.trip();
      const isKnown = known?.booking.recordLocator === getBookingRequest.recordLocator;
      const isRead = isKnown && !resetSession;
      return this.session.waitForToken().pipe(
        switchMap(() =>
          forkJoin([
            isRead ? of(known) : this.trips.read(getBookingRequest),
            isRead ? of(null) : this.trips.readWaivers(bookingKey),
            resetSession ? this.resetSession(getBookingRequest) : of(null),
          ]),
        ),
        switchMap((read) => {
          const news = this.newsOfTrip(read[0], isKnown ? known : null);
          return news ? this.leaveForTrip(news) : of(read);
        }),
        switchMap(([trip, waivers]) => this.trips.readOriginalPrices(trip).pipe(map((prices) => ({ trip, waivers, prices })))),
        map(({ trip, waivers, prices }) => {
          this.tripCell.set(trip);
          if (!isRead) this.waiversMissing.set(!waivers);
          // Without an answer, a waiver that was found before still counts.
          if (waivers) this.waiverCell.set(findMatchingWaiver(waivers, trip.booking));
          this.originalsCell.set(prices);
          this.calculateFareProperties();
          return trip;
        }),
      );
    });
  }

  /**
   * What has happened to the flights since the traveller selected them. The choices are kept in the order of the flights, so without one of
   * them they would apply to the wrong flight. After a reload, only their number is known.
   */
  private newsOfTrip({ booking }: AdjustedTrip, known: AdjustedTrip | null) {
    if (known) return newsOf(known.booking, booking);
    const flags = this.adjustJourneyConfig()?.isAdjustingJourneyFlags;
    return flags && flags.length !== booking.journeys.length ? TRIP_CHANGED : '';
  }

  private leaveForTrip(news: string): Observable<never> {
    const left$ = from(this.outdated.showNews(news, this.adjustJourneyConfig()!.getBookingRequest));
    return left$.pipe(switchMap(() => throwError(() => new Error('The trip has changed in the meantime.'))));
  }

  /** Calculates the prices from the chosen fares again, replacing the airline's figures. */
  calculateFareProperties() {
    const [booking, config] = [this.committedBooking(), this.adjustJourneyConfig()];
    if (!booking || !config) return;
    this.propertiesCell.set(calculateFareProperties(booking, config, this.originalPrices(), this.allowFareOverride()));
  }

  /**
   * Sells the chosen journeys in place of the booked ones. After a failure, the booked ones are restored. If the session is reset during
   * the sale, or if the trip has changed, this emits nothing.
   */
  adjustJourneys(): Observable<unknown> {
    return defer(() => {
      const resets = this.resetCount;
      return this.isUnchanged().pipe(
        filter((isUnchanged) => isUnchanged && resets === this.resetCount),
        switchMap(() => this.sell()),
      );
    });
  }

  /** If the trip is no longer as the pages show it, their prices may be wrong. This then opens the trip, which shows the guests' choices. */
  private isUnchanged(): Observable<boolean> {
    const [request, before] = [this.adjustJourneyConfig()!.getBookingRequest, this.trip()!];
    return this.trips
      .readNews(request, before)
      .pipe(switchMap((news) => (news ? from(this.outdated.showNews(news, request)).pipe(map(() => false)) : of(true))));
  }

  private sell(): Observable<unknown> {
    return defer(() => {
      const { getBookingRequest, isAdjustingJourneyFlags = [], newJourneys = [], newFares = [] } = this.adjustJourneyConfig()!;
      const { journeys: booked } = this.committedBooking()!;
      this.calculateFareProperties();
      const isMoved = isAdjustingJourneyFlags.map((isAdjusting, i) => isAdjusting && this.shouldUseMoveTrip(i));
      const changes = isAdjustingJourneyFlags.flatMap((isAdjusting, i) => {
        const [old, journey, fare] = [booked[i], newJourneys[i], newFares[i]];
        if (!isAdjusting) return [];
        if (!old || !journey || !fare) throw new Error('A journey that changes has no new flight.');
        return { oldJourneyKey: old.journeyKey, newJourneyKey: journey.journeyKey, fare, isMoved: isMoved[i]! };
      });
      // The airline refuses flights that overlap, so the return flight has to make way for an outbound flight that moves past it.
      const [newOutbound, oldReturn] = [newJourneys[0], booked[1]];
      if (changes.length > 1 && newOutbound && oldReturn && overtakes(newOutbound, oldReturn)) changes.reverse();
      const resets = this.resetCount;
      this.isSelling.next(true);
      return this.journeys.adjustJourneys(this.committedBooking()!, changes).pipe(
        finalize(() => this.isSelling.next(false)),
        // The traveller has gone back in the meantime and is choosing again.
        filter(() => resets === this.resetCount),
        tap(() => {
          const sold = { movedFlags: isMoved, newJourneyKeys: this.getNewJourneys().map(({ journeyKey }) => journeyKey) };
          this.update({ sold });
          this.tellOfMoved();
          const settlement = settlementOf(this.trip()!, isAdjustingJourneyFlags, this.exchangeFlags(), this.eligibleWaiverMatch());
          this.settlement.keep(settlement, getBookingRequest.recordLocator, sold);
        }),
        catchError((failure: unknown) =>
          this.initializeService(true).pipe(
            catchError(() => of(null)),
            switchMap(() => throwError(() => failure)),
          ),
        ),
      );
    });
  }

  /** After a reload: whether the session still has the new flights, so that the change can continue. */
  resume(): Observable<boolean> {
    return defer(() => {
      if (this.trip() || !this.adjustJourneyConfig()?.sold) return of(false);
      // A copied tab starts with the flights that were sold in the original one.
      return from(this.sessions.leaveCopiedSession()).pipe(
        filter(() => this.sessions.hasBookingInState),
        switchMap(() => this.initializeService()),
        switchMap(() => this.tripInHand.read()),
        map(() => this.isSold() && this.getNewJourneys().length > 0),
        defaultIfEmpty(false),
        tap((isSold) => (isSold ? this.tellOfMoved() : this.forgetSale())),
        catchError((failure: unknown) => {
          this.errors.processError(failure);
          return of(false);
        }),
      );
    });
  }

  /** For all guests together, based on the session's current booking. */
  getJourneyFarePriceDifferences(): number[] {
    const [committed, changed] = [this.committedBooking(), this.stateBooking()];
    return committed && changed ? getJourneyFarePriceDifferences(committed, changed, this.exchangeFlags()) : [];
  }

  /** Whether changing only one of the journeys has changed a price. */
  checkRepriceCondition() {
    return checkRepriceCondition(this.getJourneyFarePriceDifferences(), this.adjustJourneyConfig()?.isAdjustingJourneyFlags ?? []);
  }

  /** The cost of the change according to the airline, or the app's own calculation if there is no answer. Never fails. */
  fetchPaymentSummaryWithFallback(): Observable<ChangeTotal> {
    return defer(() => this.summaries.fetchPaymentSummary(this.committedBooking()?.recordLocator ?? '')).pipe(
      map((summary) => this.applyPaymentSummary(summary)),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return of(this.calculateFarePropertiesWithResult());
      }),
    );
  }

  /** Replaces the calculated prices of the journeys by the airline's. */
  applyPaymentSummary(summary: PaymentSummary): ChangeTotal {
    const { journeys = [], passengers = [] } = this.committedBooking() ?? {};
    this.propertiesCell.set(farePropertiesOf(summary, journeys.length));
    return changeTotalOf(summary, passengers.length);
  }

  /** The bundle of the guests on a journey that changes. */
  getBundleCode(index: number): string | undefined {
    const { isAdjustingJourneyFlags, newFares } = this.adjustJourneyConfig() ?? {};
    if (!isAdjustingJourneyFlags?.[index]) return undefined;
    const { bundleCode } = this.committedBooking()?.journeys[index]?.segments[0]?.passengerSegment[0]?.value ?? {};
    return (this.exchangeFlags()[index] ? bundleCode : newFares?.[index]?.bundleCode) ?? undefined;
  }

  /** The journeys in the session's booking that aren't committed yet. */
  getNewJourneys(): Journey[] {
    const known = this.committedBooking()?.journeys.map(({ journeyKey }) => journeyKey);
    return (this.stateBooking()?.journeys ?? []).filter(({ journeyKey }) => !known?.includes(journeyKey));
  }

  /** Whether every guest has the same seat on each new flight as on the old one. */
  checkIfSeatsWereMoved(): boolean {
    return this.everyChange((before, i) => {
      const now = this.stateBooking()?.journeys[i];
      return !!this.movedFlags()[i] && !!now && journeySeatsMovedCheck(before, now);
    });
  }

  /** Whether a guest has lost a seat on a journey that the airline has moved. On a flight that was sold anew, nobody expects one. */
  hasLostSeats(): boolean {
    const [before, now] = [this.committedBooking()?.journeys ?? [], this.stateBooking()?.journeys ?? []];
    return before.some((journey, i) => !!this.movedFlags()[i] && !!now[i] && !journeySeatsMovedCheck(journey, now[i]));
  }

  /** Whether every journey that changes had seats. */
  hadSeats(): boolean {
    return this.everyChange(journeyHasSeats);
  }

  /** Whether there was a seat of this kind on any journey. */
  hasSeatBySsrCode(code: SsrCode): boolean {
    return !!this.committedBooking()?.journeys.some(({ segments }) =>
      segments[0]?.passengerSegment[0]?.value.ssrs?.some(({ ssrCode }) => ssrCode === (code as string)),
    );
  }

  markDone() {
    const flags = this.adjustJourneyConfig()?.isAdjustingJourneyFlags;
    // After a reload the prices are unknown.
    const told = this.trip() && { isExchange: this.exchangeFlags().some((exchange, i) => exchange && !!flags?.[i]) };
    this.update({ isDone: true, ...told });
  }

  /** Clears everything, so that a page that was left can't start a finished change again. */
  end() {
    this.forgetSale();
    removeSession(StorageKey.AdjustJourneyConfig);
    this.configCell.set(null);
    this.tripCell.set(null);
    this.waiverCell.set(null);
    this.waiversMissing.set(false);
    this.originalsCell.set([]);
    this.propertiesCell.set([]);
  }

  private forgetSale() {
    // The change may have been committed just before a reload. The page that confirms it then needs the settlement.
    if (!this.pending.last) this.settlement.forget();
    this.update({ sold: undefined });
  }

  /** Tells the extras page which journeys were moved, because the guests' pets already have a place there. */
  private tellOfMoved() {
    const { isAdjustingJourneyFlags = [], newJourneys = [] } = this.adjustJourneyConfig() ?? {};
    const isMoved = (i: number) => !!isAdjustingJourneyFlags[i] && !!this.movedFlags()[i];
    this.moved.keys.set(newJourneys.flatMap((journey, i) => (journey && isMoved(i) ? [journey.journeyKey] : [])));
  }

  private update(changes: Partial<AdjustJourneyConfig>) {
    const config = this.configCell();
    if (config) this.keep({ ...config, ...changes });
  }

  private keep(config: AdjustJourneyConfig) {
    this.configCell.set(config);
    writeSession(StorageKey.AdjustJourneyConfig, config);
  }

  private everyChange(test: (journey: Journey, index: number) => boolean) {
    const flags = this.adjustJourneyConfig()?.isAdjustingJourneyFlags;
    return !!this.committedBooking()?.journeys.every((journey, i) => !flags?.[i] || test(journey, i));
  }

  private shouldUseMoveTrip(index: number) {
    const newFare = this.adjustJourneyConfig()?.newFares?.[index];
    const keepsBundle = this.originalPrices()[index]?.bundleCode === newFare?.bundleCode;
    return shouldUseMoveTrip(this.fareProperties()[index]!, !!this.eligibleWaiverMatch(), keepsBundle);
  }

  /** The total is the session's additional balance, which includes a car that goes with the flights. */
  private calculateFarePropertiesWithResult(): ChangeTotal {
    this.calculateFareProperties();
    const committed = this.committedBooking();
    const total = subtractAmounts(amountsDue(this.stateBooking(), committed).dollars, committed?.breakdown?.balanceDue ?? 0);
    return { repriceCondition: this.checkRepriceCondition(), totalPriceDiff: total / (committed?.passengers.length || 1), besides: null };
  }

  private resetSession(request: BookingRequest): Observable<unknown> {
    this.resetCount += 1;
    return this.isSelling.pipe(
      first((isSelling) => !isSelling),
      tap(() => this.forgetSale()),
      switchMap(() => this.trips.takeUp(request)),
    );
  }
}
