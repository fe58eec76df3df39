import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { combineLatest, defer, EMPTY, filter, map, switchMap, take, tap, throwError } from 'rxjs';
import { BidEvents } from '../../core/analytics/bids/bid-events';
import { dataOf, failureOf, isOutcomeUnknown } from '../../core/api/failure';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { requestOf } from '../../core/booking/booking-data-service';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import type { Booking } from '../../core/model/booking/booking';
import { FeatureFlag } from '../../core/model/feature-flag';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { CheckInPaths } from '../../core/navigation/paths';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { ConfirmationData } from '../../ui/modal/confirmation-modal';
import { ConfirmationModal } from '../../ui/modal/confirmation-modal';
import { DialogService } from '../../ui/modal/dialog-service';
import type { AlternateJourney } from './alternate-flights';
import { alternateJourneys } from './alternate-flights';
import { baseBid, compensationOptions, LOWEST_BID } from './bid-amounts';
import { bidFlowOf, isAmongTrips } from './bid-flow';
import type { FlightKeys, GivenUpFlight } from './given-up-flight';
import { findFlight, flightKeyOf, isJourney, legKeysOf } from './given-up-flight';
import { OvercapacityDataAccessService } from './overcapacity-data-access-service';
import type { Invitation } from './overcapacity-modal';
import { OvercapacityModal } from './overcapacity-modal';

const UNCLEAR =
  "We lost the connection while saving your bid, so it may have been placed already. Our team at the gate can tell you: there's no need to bid again.";

/** The bid that the guests are making. */
export interface OvercapacityConfig {
  /** The request that opens the trip again. */
  getBookingRequest: BookingRequest;
  currentFlight: GivenUpFlight;
  alternateFlight?: AlternateJourney;
  /** For each guest, in dollars of flight credits. */
  bidCompensation?: number;
  /** Whether the bid has been submitted. */
  isHandedIn?: boolean;
  /** Whether the answer to the bid was lost, so that it may have been placed. */
  isUnclear?: boolean;
}

/**
 * Guides guests of an oversold flight through their bid: which flight they would take instead, and for how much. The booking stays as it
 * is. `MobileOvercapacityService` adds where the bid is kept.
 */
@Injectable({ providedIn: 'root', useFactory: () => inject(MobileOvercapacityService) })
export abstract class OvercapacityService {
  private readonly api = inject(OvercapacityDataAccessService);
  private readonly events = inject(BidEvents);
  private readonly analytics = inject(AnalyticsService);
  private readonly flags = inject(FeatureFlagService);
  private readonly dialogs = inject(DialogService);
  private readonly router = inject(Router);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly prefix = inject(ROUTE_PREFIX);
  protected readonly store = inject(StoreService);

  /** Null while there is no bid. */
  abstract overcapacityConfig: OvercapacityConfig | null;

  private readonly url = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(({ urlAfterRedirects }) => urlAfterRedirects),
    ),
    { initialValue: this.router.url },
  );
  readonly exitBidFlowActionText = computed(() => bidFlowOf(this.url())?.exitText ?? '');
  readonly successActionText = computed(() => bidFlowOf(this.url())?.successText ?? '');

  /** The address for the back button if there is no page before the current one. */
  readonly exitAddress = computed(() => {
    if (isAmongTrips(this.url())) return addressOf(wayOut(this.url(), this.overcapacityConfig?.getBookingRequest ?? null));
    return `${this.prefix}${CheckInPaths.GuestInfo}?${this.url().split('?')[1] ?? ''}`;
  });

  /** Discards the choices of an earlier bid. */
  begin(booking: Booking, currentFlight: GivenUpFlight) {
    this.overcapacityConfig = { getBookingRequest: requestOf(booking), currentFlight };
  }

  /** Invites the guests who are checking in. */
  openEnteranceModal(currentFlight: GivenUpFlight) {
    const { booking } = this.store.snapshot();
    if (!booking) return;
    this.events.sendBidInvitation(booking, flightKeyOf(currentFlight));
    const data: Invitation = {
      title: 'Get Paid to Take a Different Flight',
      beginBid: (dialog) => {
        this.begin(booking, currentFlight);
        dialog.closed.subscribe(() => void this.go(CheckInPaths.BidFlightSelect));
        dialog.close();
      },
    };
    this.dialogs.open(OvercapacityModal, { title: 'overcapacityModal', data });
  }

  exitBidFlow() {
    const { url } = this.router;
    const flow = bidFlowOf(url);
    if (flow) this.analytics.sendClickEvent(...flow.exitClick);
    const { getBookingRequest } = this.overcapacityConfig ?? {};
    if (isAmongTrips(url) && getBookingRequest) void this.openTrip(getBookingRequest);
    else void this.go(CheckInPaths.GuestInfo);
  }

  getAlternateFlights(): Observable<AlternateJourney[]> {
    return defer(() => {
      const { journeyKey = '', segmentKey } = this.keys();
      return this.api
        .alternativeFlights(journeyKey, segmentKey)
        .pipe(map((reply) => alternateJourneys(dataOf(reply).alternativeFlights?.alternativeFlights, [journeyKey, segmentKey])));
    });
  }

  selectFlight(alternateFlight: AlternateJourney, alternatesOffered: number) {
    this.report((booking, key) =>
      this.events.sendAlternateFlightSelected(booking, key, alternateFlight.journeyKey ?? '', alternatesOffered),
    );
    this.overcapacityConfig = { ...this.overcapacityConfig!, alternateFlight };
    return this.goOn('compensation');
  }

  /** For each guest. Emits nothing while the list of multipliers is missing. */
  getBidCompensationOptions(): Observable<number[]> {
    const values$ = this.flags.getFeatureFlagValue<{ pointMultipliers?: number[] }>(FeatureFlag.OvercapacityValues);
    return combineLatest([this.getBaseBid(), values$]).pipe(
      map(([base, values]) => values?.pointMultipliers && compensationOptions(base, values.pointMultipliers)),
      filter((options) => !!options),
    );
  }

  getNumberOfGuests(): Observable<number> {
    return this.store.booking$.pipe(map(({ passengers }) => passengers.length));
  }

  /** For each guest. */
  getBaseBid(): Observable<number> {
    return this.store.booking$.pipe(
      map((booking) => {
        const { journeyKey, segmentKey } = this.keys();
        const isWhole = isJourney(this.overcapacityConfig?.currentFlight);
        return baseBid(booking, findFlight(booking, { journeyKey, segmentKey: isWhole ? undefined : segmentKey }));
      }),
    );
  }

  placeBid(bidCompensation: number, bidsOffered: readonly number[]) {
    this.report((booking, key) => this.events.sendBidSelected(booking, key, bidCompensation, bidsOffered));
    this.overcapacityConfig = { ...this.overcapacityConfig!, bidCompensation };
    return this.goOn('confirm');
  }

  /**
   * Submits the bid. If it lacks a flight or an amount, nothing is sent and the stream ends without a value. After a lost answer it only
   * fails in the same way again, because a second request would place a second bid.
   */
  confirmBid(): Observable<unknown> {
    return this.store.booking$.pipe(
      take(1),
      switchMap((booking) => {
        const { currentFlight, alternateFlight, bidCompensation = 0, isUnclear } = this.overcapacityConfig ?? {};
        if (isUnclear) return throwError(() => failureOf({ message: UNCLEAR }));
        if (!currentFlight || !alternateFlight || !(bidCompensation >= LOWEST_BID)) return EMPTY;
        const { journeyKey = '', segmentKey } = this.keys();
        const desiredFlightJourneyKey = alternateFlight.journeyKey ?? '';
        const numberOfSeats = booking.passengers.length;
        this.events.sendBidConfirmed(booking, segmentKey ?? journeyKey, desiredFlightJourneyKey, bidCompensation * numberOfSeats);
        return this.api.createBid({
          amountPerSeat: bidCompensation,
          desiredFlightJourneyKey,
          journeyKey,
          segmentKey,
          legKeys: legKeysOf(currentFlight),
          numberOfSeats,
          pnr: booking.recordLocator ?? '',
        });
      }),
      tap({
        next: () => this.note({ isHandedIn: true }),
        error: (failure: unknown) => isOutcomeUnknown(failure) && this.note({ isUnclear: true }),
      }),
    );
  }

  showSuccess() {
    return this.goOn('success');
  }

  /**
   * The airline doesn't say which bids it has received. If its answer was lost, the traveller must know that the bid may have been placed.
   */
  tellNotSaved(failure: unknown) {
    const flow = bidFlowOf(this.router.url);
    const isUnclear = isOutcomeUnknown(failure);
    const data: ConfirmationData = {
      title: isUnclear ? 'Bid Not Confirmed' : 'Bid Not Saved!',
      text: isUnclear ? UNCLEAR : flow?.failureText,
      confirmText: flow?.failureConfirmText,
      cancelText: 'Close',
      onConfirm: () => {
        this.dialogs.closeAll();
        this.exitBidFlow();
      },
      onCancel: () => this.dialogs.closeAll(),
    };
    this.dialogs.open(ConfirmationModal, { title: 'bidNotSavedModal', data });
  }

  private note(outcome: Pick<OvercapacityConfig, 'isHandedIn' | 'isUnclear'>) {
    this.overcapacityConfig &&= { ...this.overcapacityConfig, ...outcome };
  }

  private keys(): FlightKeys {
    return this.router.parseUrl(this.router.url).queryParams;
  }

  private report(send: (booking: Booking, flightKey: string) => void) {
    const { booking } = this.store.snapshot();
    const { journeyKey = '', segmentKey } = this.keys();
    if (booking) send(booking, segmentKey ?? journeyKey);
  }

  private goOn(step: 'compensation' | 'confirm' | 'success') {
    const flow = bidFlowOf(this.router.url);
    return flow ? this.go(flow[step]) : Promise.resolve(false);
  }

  /** Keeps the query, which identifies the flight on all pages. */
  private go(path: string) {
    return this.router.navigate([`${this.prefix}${path}`], { queryParamsHandling: 'preserve' });
  }
}

/** Keeps the bid in the tab's session storage, so that a reload doesn't lead to a second one. */
@Injectable({ providedIn: 'root' })
export class MobileOvercapacityService extends OvercapacityService {
  private readonly config = signal(readSession<OvercapacityConfig>(StorageKey.OvercapacityConfig));

  constructor() {
    super();
    this.store.onLogOut$.subscribe(() => (this.overcapacityConfig = null));
  }

  get overcapacityConfig() {
    return this.config();
  }
  set overcapacityConfig(config) {
    this.config.set(config);
    if (config) writeSession(StorageKey.OvercapacityConfig, config);
    else removeSession(StorageKey.OvercapacityConfig);
  }
}
