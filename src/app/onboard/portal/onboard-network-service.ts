import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable, Subscription } from 'rxjs';
import {
  catchError,
  defer,
  exhaustMap,
  map,
  of,
  retry,
  scan,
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
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import type { OnboardFlightInfo, OnboardSimulationSetting, PortalDevice, PortalDeviceList } from './portal-records';
import { simulatedDevice, simulatedDevices, simulatedFlight } from './simulated-flight';
import { WifiStore } from './wifi-store';

/** On the ground the portal's address may lead nowhere, and guards wait for the answer. */
const ANSWER_LIMIT_MILLIS = 5000;
const UPGRADE_READS = 5;
const LONGEST_SPONSORED_WAIT_MILLIS = 600_000;
const FAILURES_IN_A_ROW = 3;

/** The only client of the aircraft's portal, which tells where the flight is and what this device may do. */
@Injectable({ providedIn: 'root' })
export class OnboardNetworkService {
  /** Past everything that belongs to the airline's services: that no aircraft answers on the ground is no failure to be reported. */
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly config = inject(VIASAT_CONFIG);
  private readonly isProduction = inject(KVQ_CONFIG).envName === 'production';
  private readonly flags = inject(FeatureFlagService);
  private readonly store = inject(WifiStore);

  private deviceLanIp?: string;
  private progressPoll?: Subscription;
  /** A page begins to ask before the one that it follows has ended. */
  private pagesFollowing = 0;

  /** The flight that a test build pretends to be on. */
  getSimConfig(): OnboardSimulationSetting | null {
    return this.isProduction ? null : this.flags.getFeatureFlagValueSync<OnboardSimulationSetting>(FeatureFlag.SimulateOnboardWifi);
  }

  get isSimulated() {
    return !!this.getSimConfig()?.origin;
  }

  /** Null means that the phone is not on board, or that the portal can't be reached. All screens learn it too. */
  getOnboardProgressInfo(): Observable<OnboardFlightInfo | null> {
    return defer(() => (this.isSimulated ? of(simulatedFlight(this.getSimConfig()!)) : this.readFlight())).pipe(
      tap((flight) => {
        this.store.onboardFlightInfoSubject.next(flight);
        this.flags.addAttributes({ tailNumber: flight?.vehicleId ?? '' });
      }),
    );
  }

  /** For those who were on board a moment ago: one lost answer must send nobody away. */
  findFlightAgain(): Observable<OnboardFlightInfo | null> {
    return this.getOnboardProgressInfo().pipe(switchMap((flight) => (flight ? of(flight) : this.getOnboardProgressInfo())));
  }

  /** Reads the flight again and again, until everybody who wanted it has stopped it. */
  startOnboardProgressPolling() {
    this.pagesFollowing++;
    const { pollingDelayMilliseconds, pollingIntervalMillisecond } = this.config;
    this.progressPoll ??= timer(pollingDelayMilliseconds, pollingIntervalMillisecond)
      .pipe(exhaustMap(() => this.getOnboardProgressInfo()))
      .subscribe();
  }

  stopOnboardProgressPolling() {
    this.pagesFollowing = Math.max(0, this.pagesFollowing - 1);
    if (this.pagesFollowing) return;
    this.progressPoll?.unsubscribe();
    this.progressPoll = undefined;
  }

  /** Null when the portal gives none; then the address of this device stays what it was. */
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

  /** Waits until the portal lets this device through, which takes a moment after it was granted. Fails when it doesn't. */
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
   * Ends as soon as the device has the policy, after three failed reads in a row, or after ten minutes; never with a failure. Delivers
   * what it reads meanwhile, null for a failed read.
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
