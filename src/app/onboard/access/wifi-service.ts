import { computed, inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, distinctUntilChanged, filter, finalize, map, of, pairwise, Subject, switchMap, take, takeUntil, tap } from 'rxjs';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { VIASAT_CONFIG } from '../../core/config/config-tokens';
import type { Booking } from '../../core/model/booking/booking';
import { WifiAccessState } from '../../core/model/wifi-access-state';
import { StoreService } from '../../core/state/store-service';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import { readFlight } from '../portal/portal-flight';
import type { PortalDevice } from '../portal/portal-records';
import { WifiStore } from '../portal/wifi-store';
import { AccessDecision } from './access-decision';
import { checkESIStatus, isUpgraded } from './access-rules';
import { AccessState } from './access-state';
import { NextTripReader } from './next-trip-reader';
import { WifiGrant } from './wifi-grant';
import { WifiOffer } from './wifi-offer';
import { WifiTrip } from './wifi-trip';

/**
 * Everything that pages on board need for wifi: which access this device may have, buying it, and getting it granted. All of it applies to
 * one flight and one traveller, and is forgotten when either changes.
 */
@Injectable({ providedIn: 'root' })
export class WifiService {
  private readonly store = inject(StoreService);
  private readonly wifiStore = inject(WifiStore);
  private readonly portal = inject(OnboardNetworkService);
  private readonly config = inject(VIASAT_CONFIG);
  private readonly trips = inject(MyTripsApiService);
  private readonly decision = inject(AccessDecision);
  private readonly state = inject(AccessState);
  private readonly trip = inject(WifiTrip);
  private readonly nextTrip = inject(NextTripReader);
  private readonly offer = inject(WifiOffer);
  private readonly grant = inject(WifiGrant);

  readonly access = this.state.access;
  readonly wifiAccess = computed(() => this.access().state);
  readonly messagingAccess = computed(() => this.access().messaging);
  readonly deviceInfo = computed(() => this.access().device);
  readonly groundConnectionAvailable = computed(() => this.access().groundLink);
  readonly formattedWifiPrice = computed(() => this.access().price);
  readonly sponsoredInternetSubtitle = computed(() => this.access().subtitle);
  readonly wifiTripInfo = this.trip.info;
  /** A device is being granted access. */
  readonly isGranting = this.grant.isRunning;

  /** A newer check, a sale or a grant replaces a check that is still running. */
  private readonly superseded$ = new Subject<void>();
  private flightId?: string;

  constructor() {
    // A lost answer doesn't mean a new flight.
    this.wifiStore.onboardFlightInfo$.subscribe(({ flightId }) => {
      const isOther = !!this.flightId && this.flightId !== flightId;
      this.flightId = flightId;
      if (isOther) this.beginAnew(() => this.trip.forgetBooking());
    });
    this.store.userNullable$
      .pipe(
        map((user) => user?.id),
        distinctUntilChanged(),
        pairwise(),
        filter(([before]) => !!before),
      )
      .subscribe(() => this.beginAnew(() => this.trip.forgetNextTrip()));
  }

  /** Checks again which access is available. The pages only change once the check has finished. */
  setInitialWifiState({ refresh = false } = {}): Observable<unknown> {
    return defer(() => {
      this.superseded$.next();
      // Without a trip nothing is bought, because a looked-up trip may have been cleared.
      const hasNextTrip = !this.trip.isLookedUp() && !!this.trip.info().journeyKey;
      const isBought = this.wifiAccess() === WifiAccessState.SSR_COMMITTED && hasNextTrip;
      const checked$ = isBought ? of(this.access()) : this.grant.whenIdle().pipe(switchMap(() => this.decision.decide(refresh)));
      return checked$.pipe(
        tap((access) => this.state.set(access)),
        finalize(() => this.state.report('wifi_check')),
        takeUntil(this.superseded$),
      );
    });
  }

  /** Loads what a check needs to know about the member's trips in advance. Nothing waits for it. */
  startAsyncTasks() {
    if (!this.store.snapshot().authenticated) return;
    this.portal
      .getOnboardProgressInfo()
      .pipe(
        filter((record) => !!record),
        switchMap((record) =>
          this.store.primaryResources$.pipe(
            take(1),
            map(({ allStations }) => readFlight(record, allStations.values)),
          ),
        ),
        switchMap((flight) => this.nextTrip.prefetch(flight)),
      )
      .subscribe();
  }

  /** Requests access for the device, whatever entitles the traveller to it. Null if nothing does. */
  upgradeAccess(afterPurchase = false): Observable<PortalDevice | null> {
    return defer(() => {
      this.superseded$.next();
      if (afterPurchase) this.noteBought();
      return this.grant.request();
    });
  }

  resetAccessState() {
    this.grant.resetAccessState();
  }

  /**
   * Adds wifi to the booking, which is then in hand and ready to be paid for. If the traveller no longer wants it by then, the booking is
   * released instead.
   */
  sellWifi(isWanted = () => true): Observable<Booking> {
    return defer(() => {
      this.superseded$.next();
      return this.offer.sell(isWanted);
    });
  }

  /** Opens the booking, whose wifi still has to be paid for. `isWanted` as above. */
  retrieveBooking(isWanted = () => true): Observable<Booking> {
    return defer(() => {
      this.superseded$.next();
      return this.offer.retrieveBooking(isWanted);
    });
  }

  setManualBookingLookup(recordLocator: string, lastName: string, booking: Booking) {
    this.state.reset();
    this.trip.setManualBookingLookup(recordLocator, lastName, booking);
  }

  /** Adds a booking to the member's trips, by its confirmation code or an e-ticket number. */
  addBooking(code: string) {
    return this.trips.addBooking(code).pipe(tap(() => this.startAsyncTasks()));
  }

  /** A traveller who applies for the airline's card on board gets free access. */
  initBarclaysFreeWifiUpgrade(device: PortalDevice) {
    if (!isUpgraded(device, this.config)) return;
    this.state.change({ state: WifiAccessState.FULL_ACCESS });
    this.store.accessPolicyUpgradedSubject.next(true);
  }

  sendAnalyticsEvent(event: 'wifi_check' | 'wifi_ad_portal') {
    this.state.report(event);
  }

  /** Free wifi is granted through the sponsors' page, not by the airline. */
  private noteBought() {
    const { booking } = this.store.snapshot();
    const { journeyKey } = this.trip.info();
    const state = booking ? checkESIStatus(booking, journeyKey ?? '', this.access().device, this.config) : WifiAccessState.SSR_COMMITTED;
    const isFree = state === WifiAccessState.SPONSORED_ACCESS_ELIGIBLE || state === WifiAccessState.AD_ALREADY_WATCHED;
    this.state.change({ state: isFree ? state : WifiAccessState.SSR_COMMITTED });
    this.forgetAnswers();
    this.trip.noteChange();
  }

  /** Doesn't stop a running check, which has only just read the new data. */
  private beginAnew(forgetTrip: () => void) {
    this.state.reset();
    this.forgetAnswers();
    forgetTrip();
  }

  private forgetAnswers() {
    this.nextTrip.forget();
    this.offer.forget();
  }
}
