import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable, Subscription } from 'rxjs';
import {
  catchError,
  defer,
  distinctUntilChanged,
  EMPTY,
  exhaustMap,
  map,
  of,
  retry,
  scan,
  startWith,
  switchMap,
  takeUntil,
  takeWhile,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { KVQ_CONFIG, VIASAT_CONFIG } from '../../core/config/config-tokens';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import type { OnboardFlightInfo, OnboardSimulationSetting, PortalDevice, PortalDeviceList } from './portal-records';
import { simulatedDevice, simulatedDevices, simulatedFlight } from './simulated-flight';
import { WifiStore } from './wifi-store';

/** On the ground the portal's address may lead nowhere, and route guards wait for the answer. */
const ANSWER_LIMIT_MILLIS = 5000;
const UPGRADE_READS = 5;
const LONGEST_SPONSORED_WAIT_MILLIS = 600_000;
const FAILURES_IN_A_ROW = 3;

/** The only client of the aircraft's portal, which knows where the flight is and what this device may do. */
@Injectable({ providedIn: 'root' })
export class OnboardNetworkService {
  /** Bypasses the interceptors for the airline's services: on the ground no aircraft answers, and that is no failure to report. */
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly config = inject(VIASAT_CONFIG);
  private readonly isProduction = inject(KVQ_CONFIG).envName === 'production';
  private readonly flags = inject(FeatureFlagService);
  private readonly store = inject(WifiStore);
  private readonly appIsOpen$ = inject(StoreService).appIsOpen$;

  private deviceLanIp?: string;
  private progressPoll?: Subscription;
  /** A page starts polling before the previous one stops. */
  private pagesFollowing = 0;

  /** The simulated flight of a test build. */
  getSimConfig(): OnboardSimulationSetting | null {
    return this.isProduction ? null : this.flags.getFeatureFlagValueSync<OnboardSimulationSetting>(FeatureFlag.SimulateOnboardWifi);
  }

  get isSimulated() {
    return !!this.getSimConfig()?.origin;
  }

  /** Null if the phone is not on board, or if the portal can't be reached. The answer also updates all other screens. */
  getOnboardProgressInfo(): Observable<OnboardFlightInfo | null> {
    return defer(() => (this.isSimulated ? of(simulatedFlight(this.getSimConfig()!)) : this.readFlight())).pipe(
      tap((flight) => {
        this.store.onboardFlightInfoSubject.next(flight);
        this.flags.addAttributes({ tailNumber: flight?.vehicleId ?? '' });
      }),
    );
  }

  /** For travellers who were on board a moment ago: a single lost answer must not send them away. */
  findFlightAgain(): Observable<OnboardFlightInfo | null> {
    return this.getOnboardProgressInfo().pipe(switchMap((flight) => (flight ? of(flight) : this.getOnboardProgressInfo())));
  }

  /** Keeps reading the flight until every page that has started this has stopped it. Pauses while the app is in the background. */
  startOnboardProgressPolling() {
    this.pagesFollowing++;
    const { pollingDelayMilliseconds, pollingIntervalMillisecond } = this.config;
    this.progressPoll ??= this.appIsOpen$
      .pipe(
        startWith(true),
        distinctUntilChanged(),
        switchMap((isOpen) => (isOpen ? timer(pollingDelayMilliseconds, pollingIntervalMillisecond) : EMPTY)),
        exhaustMap(() => this.getOnboardProgressInfo()),
      )
      .subscribe();
  }

  stopOnboardProgressPolling() {
    this.pagesFollowing = Math.max(0, this.pagesFollowing - 1);
    if (this.pagesFollowing) return;
    this.progressPoll?.unsubscribe();
    this.progressPoll = undefined;
  }

  /** Null if the portal returns none; this device then keeps its last known address. */
  getDevices(): Observable<PortalDeviceList | null> {
    return defer(() => (this.isSimulated ? of(simulatedDevices(this.isAutoUpgraded)) : this.read<PortalDeviceList>('/v1/devices'))).pipe(
      map((answer) => (Array.isArray(answer?.deviceList) ? answer : null)),
      tap((devices) => {
        if (devices) this.deviceLanIp = devices.deviceList[0]?.deviceLanIp;
      }),
      catchError(() => of(null)),
    );
  }

  getDevice(): Observable<PortalDevice> {
    return defer(() => {
      if (this.isSimulated) return of(simulatedDevice(this.isAutoUpgraded));
      if (!this.deviceLanIp) return throwError(() => new Error('Device IP Unknown'));
      return this.read<PortalDevice>(`/v1/devices/${this.deviceLanIp}`);
    });
  }

  /** Waits until the portal has upgraded this device, which takes a moment after access was granted. Fails if that doesn't happen. */
  startDeviceUpgradedPolling(): Observable<PortalDevice> {
    const { upgradedPolicy, pollingDelayMilliseconds: delay } = this.config;
    return defer(() => {
      if (this.isSimulated) return of({ ...simulatedDevice(false), devicePolicy: upgradedPolicy });
      return this.getDevice().pipe(
        tap(({ devicePolicy }) => {
          if (devicePolicy !== upgradedPolicy) throw new Error('Device not upgraded');
        }),
        retry({ count: UPGRADE_READS - 1, delay }),
      );
    });
  }

  /**
   * Completes as soon as the device has the policy, after three failed reads in a row or after ten minutes, and never fails. Emits every
   * other device that it reads, or null for a failed read.
   */
  startESIDeviceUpgradedPolling(policy: string): Observable<PortalDevice | null> {
    return defer(() => {
      if (this.isSimulated) return of({ ...simulatedDevice(false), devicePolicy: policy });
      const reads$ = timer(0, this.config.esiPollingIntervalMillisecond).pipe(
        exhaustMap(() => this.getDevice().pipe(catchError(() => of(null)))),
        scan(({ failures }, device) => ({ device, failures: device ? 0 : failures + 1 }), {
          device: null as PortalDevice | null,
          failures: 0,
        }),
        takeWhile(({ device }) => device?.devicePolicy !== policy),
        takeWhile(({ failures }) => failures < FAILURES_IN_A_ROW, true),
        map(({ device }) => device),
      );
      return reads$.pipe(takeUntil(timer(LONGEST_SPONSORED_WAIT_MILLIS)));
    });
  }

  private get isAutoUpgraded() {
    return this.flags.isEnabledSync(FeatureFlag.SimulateOnboardWifiAutoUpgrade);
  }

  private readFlight(): Observable<OnboardFlightInfo | null> {
    return this.read<OnboardFlightInfo | null>('/v1/flight').pipe(catchError(() => of(null)));
  }

  private read<T>(path: string): Observable<T> {
    return this.http.get<T>(this.config.MSIBaseUrl + path).pipe(timeout(ANSWER_LIMIT_MILLIS));
  }
}
