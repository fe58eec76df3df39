/*
 * Turns a state that entitles the traveller to wifi into a request to the airline, then waits for
 * the portal to show the upgraded device. Callers share one run, which reads its starting state
 * from AccessState, picks the type of access, checks the device and the flight, and for guests
 * makes sure that WifiTrip knows the leg before the request is built from it. Success or failure
 * is written back to AccessState first, and only then is the run cleared and reported.
 */
import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, forkJoin, map, of, retry, shareReplay, switchMap, tap, throwError } from 'rxjs';
import type { GraphqlRequest } from '../../core/api/vexa-api-service';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { VIASAT_CONFIG } from '../../core/config/config-tokens';
import { FeatureFlag } from '../../core/model/feature-flag';
import { MessagingAccessState, WifiAccessState } from '../../core/model/wifi-access-state';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import { readFlight } from '../portal/portal-flight';
import type { OnboardFlightInfo, PortalDevice } from '../portal/portal-records';
import { WifiStore } from '../portal/wifi-store';
import { isUpgraded } from './access-rules';
import { AccessState } from './access-state';
import { NextTripReader } from './next-trip-reader';
import {
  CHARTER_WIFI_ACCESS,
  EMPLOYEE_WIFI_ACCESS,
  GUEST_WIFI_ACCESS,
  GUEST_WIFI_ACCESS_PUBLIC,
  PREMIUM_WIFI_OVERRIDE_ACCESS,
  WifiAccessType,
} from './wifi-documents';
import { WifiTrip } from './wifi-trip';

/**
 * What the service answers for one mutation. Either field being filled counts as a refusal.
 */
interface Outcome {
  errorCode?: string | null;
  errorMessage?: string | null;
}

/**
 * A state that is missing here has nothing to grant, and isPurchased relies on the same keys.
 * Adding a state therefore changes both.
 */
const TYPES: Readonly<Partial<Record<WifiAccessState, WifiAccessType>>> = {
  [WifiAccessState.SSR_COMMITTED]: WifiAccessType.GUEST,
  [WifiAccessState.EMPLOYEE_PASSENGER]: WifiAccessType.GUEST,
  [WifiAccessState.EMPLOYEE_ACCESS]: WifiAccessType.EMPLOYEE,
  [WifiAccessState.CHARTER_ACCESS]: WifiAccessType.CHARTER,
  [WifiAccessState.WAIVE_WIFI_FEE]: WifiAccessType.WAIVE_WIFI_FEE,
};

/** Whether the traveller is entitled to internet access, which then only has to be granted. */
export const isPurchased = (state: WifiAccessState | undefined) => state !== undefined && state in TYPES;

/**
 * Counts the first attempt too, so 3 means at most two retries.
 */
const ATTEMPTS = 3;

/** Asks the airline to grant this device access. Only the aircraft's portal can confirm that: no other answer counts as a success. */
@Injectable({ providedIn: 'root' })
export class WifiGrant {
  private readonly api = inject(VexaApiService);
  private readonly portal = inject(OnboardNetworkService);
  private readonly config = inject(VIASAT_CONFIG);
  private readonly wifiStore = inject(WifiStore);
  private readonly store = inject(StoreService);
  private readonly flags = inject(FeatureFlagService);
  private readonly bookings = inject(BookingDataService);
  private readonly nextTrip = inject(NextTripReader);
  private readonly trip = inject(WifiTrip);
  private readonly state = inject(AccessState);

  /**
   * Set only while a grant is running; request and whenIdle both rely on that.
   */
  private underWay?: Observable<PortalDevice | null>;
  private readonly isRunningCell = signal(false);
  readonly isRunning = this.isRunningCell.asReadonly();
  /** The state before the last failed grant. */
  private stateBeforeError?: WifiAccessState;

  /** If a grant is already running, the caller gets its outcome. Null if there was nothing to grant. */
  request(): Observable<PortalDevice | null> {
    // Nothing starts until somebody subscribes. The run is stored before it is subscribed to, so
    // one that finishes at once can still clear the field in end.
    return defer(() => {
      this.underWay ??= this.begin();
      return this.underWay;
    });
  }

  /** Emits once no grant is running. */
  whenIdle(): Observable<unknown> {
    // Joins a running grant but doesn't start one. Its failure is swallowed here, because the
    // caller of request receives it.
    return defer(() => this.underWay ?? of(null)).pipe(catchError(() => of(null)));
  }

  /** Restores the state before the failed grant, so that the traveller can request access again. */
  resetAccessState() {
    // If no grant has failed yet, this clears the state.
    this.state.change({ state: this.stateBeforeError });
  }

  /**
   * The state is read once at the start, so that a failure can remember it before UPGRADE_ERROR
   * replaces it.
   */
  private begin() {
    this.isRunningCell.set(true);
    const { state } = this.state.access();
    // The default value has to come before tap: a run that completed without a value would
    // otherwise skip end, and later requests would keep getting the finished run.
    return this.grantFor(state).pipe(
      // Without a login, the request ends without an answer.
      defaultIfEmpty(null),
      tap((device) => {
        // Null means that nothing was granted, and the state stays as it was.
        if (device) this.markFullAccess(device);
        this.end();
      }),
      catchError((failure: unknown) => {
        this.stateBeforeError = state;
        this.state.change({ state: WifiAccessState.UPGRADE_ERROR });
        this.end();
        return throwError(() => failure);
      }),
      // Goes on even if the page that requested this has closed, because the wifi is paid for.
      shareReplay(1),
    );
  }

  /**
   * Called after the state has changed, because the report sends the current one.
   */
  private end() {
    this.underWay = undefined;
    this.isRunningCell.set(false);
    this.state.report('wifi_check');
  }

  private markFullAccess(device: PortalDevice) {
    this.state.change({ state: WifiAccessState.FULL_ACCESS, messaging: MessagingAccessState.FULL_ACCESS, device });
    this.store.accessPolicyUpgradedSubject.next(true);
  }

  private grantFor(state: WifiAccessState | undefined): Observable<PortalDevice | null> {
    const type = state === undefined ? undefined : TYPES[state];
    // Compared with undefined on purpose: WifiAccessType.GUEST is 0, so a test for a falsy value
    // would turn guests away.
    if (type === undefined) return of(null);
    return forkJoin([this.portal.getDevices(), this.readFlight()]).pipe(
      switchMap(([devices, flight]) => {
        const device = devices?.deviceList[0];
        const lacksAircraft = type === WifiAccessType.CHARTER && !flight?.vehicleId;
        // An error thrown here reaches begin and becomes UPGRADE_ERROR. It isn't retried, because
        // the retry covers only the request and the polling.
        if (!device?.deviceGuid || !flight?.flightId || lacksAircraft) throw new Error('Could not connect to WIFI.');
        // Nothing is sent for a device that already has full access; it counts as granted.
        if (isUpgraded(device, this.config)) return of(device);
        // Only the guest mutations send a leg key, so the other types don't need the trip.
        const ready$ = type === WifiAccessType.GUEST ? this.findLeg(flight) : of(undefined);
        return ready$.pipe(switchMap(() => this.buildWifiAccessRequest(device, flight, type)));
      }),
    );
  }

  private readFlight(): Observable<OnboardFlightInfo | null> {
    const { value: known } = this.wifiStore.onboardFlightInfoSubject;
    return known ? of(known) : this.portal.getOnboardProgressInfo();
  }

  /** If the app has just started, for example after a reload, it doesn't know yet which flight of the trip this is. */
  private findLeg(record: OnboardFlightInfo): Observable<unknown> {
    const { legKey, wifiRetrieveBookingRequest: request } = this.trip.info();
    // Both values are needed: the leg key goes into the guest request, and the record locator is
    // taken from the stored request.
    if (legKey && request) return of(undefined);
    const flight = readFlight(record, this.store.snapshot().primaryResources?.allStations.values);
    const isLookedUp = this.trip.isLookedUp() && !!request;
    return (isLookedUp ? this.bookings.readCommitted(request) : this.nextTrip.getBooking(flight)).pipe(
      tap((booking) => {
        // Both methods store the legs in the trip as well as telling whether the flight belongs to
        // the booking, so send can read the leg key afterwards.
        const isOnTrip =
          !!booking && (isLookedUp ? this.trip.applyBookingLegKeys(booking, flight) : this.trip.setNextTripInfo(booking, flight));
        if (!isOnTrip) throw new Error('Could not set next trip info');
      }),
    );
  }

  private buildWifiAccessRequest(device: PortalDevice, flight: OnboardFlightInfo, type: WifiAccessType): Observable<PortalDevice> {
    // Because of defer, each retry calls send again and reads the trip and the login afresh. The
    // polling lies within the retry too, so if it fails, the mutation is sent again.
    return defer(() => this.send(device, flight, type)).pipe(
      map(({ data, errors }) => {
        // A refusal can arrive in an answer that otherwise succeeded. For example, {
        // guestWifiAccess: { errorCode: "X" } } has data and no errors, but still has to fail.
        const refused = Object.values(data ?? {}).some((outcome) => !!outcome?.errorCode || !!outcome?.errorMessage);
        if (!data || errors || refused) throw new Error('Could not connect to WIFI at this time');
      }),
      switchMap(() => this.portal.startDeviceUpgradedPolling()),
      // A lost connection is often back within seconds.
      retry({ count: ATTEMPTS - 1, delay: this.config.pollingDelayMilliseconds }),
    );
  }

  private send({ deviceGuid: deviceId }: PortalDevice, { flightId: tripId, vehicleId }: OnboardFlightInfo, type: WifiAccessType) {
    const { legKey, wifiRetrieveBookingRequest: request } = this.trip.info();
    // Adds the device and the flight to every input. A public request is sent without the login,
    // any other with it.
    const mutate = (document: GraphqlRequest, input: object, isPublic: boolean) =>
      this.api.graphMutation<Record<string, Outcome | null>>(
        { ...document, variables: { input: { deviceId, tripId, ...input } } },
        VexaServiceName.WifiService,
        { withAuth: !isPublic, isPublic, hasOwnWords: true },
      );
    if (type === WifiAccessType.CHARTER) return mutate(CHARTER_WIFI_ACCESS, { vehicleId }, true);
    if (type === WifiAccessType.WAIVE_WIFI_FEE) return mutate(PREMIUM_WIFI_OVERRIDE_ACCESS, { tailNumber: vehicleId }, true);
    if (type === WifiAccessType.EMPLOYEE) return mutate(EMPLOYEE_WIFI_ACCESS, {}, false);
    const { recordLocator, lastName } = request ?? {};
    // With the flag on, a signed-out guest uses the public mutation, which also needs the last
    // name. A signed-in guest, or any guest with the flag off, uses the one with a login.
    const isForEverybody = this.flags.isEnabledSync(FeatureFlag.UnauthWifiLookup) && !this.store.snapshot().authenticated;
    return isForEverybody
      ? mutate(GUEST_WIFI_ACCESS_PUBLIC, { legKey, recordLocator, lastName }, true)
      : mutate(GUEST_WIFI_ACCESS, { legKey, recordLocator }, false);
  }
}
