import { HttpClient } from '@angular/common/http';
import { DestroyRef, inject, Injectable, Injector, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { ConnectionStatus } from '@capacitor/network';
import { Network } from '@capacitor/network';
import type { Observable } from 'rxjs';
import {
  catchError,
  concat,
  defer,
  filter,
  first,
  firstValueFrom,
  interval,
  map,
  of,
  ReplaySubject,
  startWith,
  Subject,
  Subscription,
  switchMap,
  take,
  takeLast,
  tap,
  timeout,
  timer,
} from 'rxjs';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import { isConfirmation } from '../../core/navigation/flow';
import { inPlaceOf, savedCopyOf } from '../../core/navigation/offline-routes';
import {
  MobileCheckInRoutes,
  MobileMyTripsRoutes,
  MobileOnboardExperienceRoutes,
  MobileOtherRoutes,
  MobileProfileRoutes,
} from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { hasEntries } from '../loading/has-entries';
import { AircraftNetwork } from './aircraft-network';

export enum ConnectivityState {
  Connected = 'connected',
  /** The phone has no network. */
  NoNetwork = 'no-network',
  Checking = 'checking',
  /** The phone has a network, but the airline can't be reached through it. */
  NoInternet = 'no-internet',
}

/** The seconds before each attempt to reach the gateway. */
const RETRY_DELAYS = [0, 1, 5, 10, 30];
const HEALTH_CHECK_TIMEOUT_MILLIS = 5000;
const POLL_INTERVAL_MILLIS = 30_000;
/** A phone that switches from wifi to mobile data has no network for a moment, which doesn't matter. */
const SHORT_GAP_MILLIS = 3000;

/**
 * These pages need no network, or only the aircraft's. A boarding pass may be under a scanner when the network goes. The wifi page has just
 * asked the traveller to switch to flight mode, and then explains how to join the cabin's network.
 */
const OFFLINE_PAGES = [
  MobileCheckInRoutes.BoardingPasses,
  MobileMyTripsRoutes.OfflineBase,
  MobileOnboardExperienceRoutes.Base,
  MobileOnboardExperienceRoutes.WifiInfo,
];

/** Knows whether the airline can be reached: whether the phone has a network, and whether the gateway answers. */
@Injectable({ providedIn: 'root' })
export class NetworkService {
  private readonly http = inject(HttpClient);
  private readonly router = inject(Router);
  private readonly store = inject(StoreService);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly healthCheckUrl = `${inject(KVQ_CONFIG).vexaApiGatewayBaseUrl}/health_check`;

  private readonly networkConnectionSubject = new ReplaySubject<ConnectionStatus>(1);
  /** The phone's network as last reported. New subscribers wait for the first report. */
  readonly networkConnection$ = this.networkConnectionSubject.asObservable();
  private readonly offlineToOnlineSubject = new Subject<void>();
  /** Emits when the gateway answers again, so that failed requests can be repeated. */
  readonly offlineToOnline$ = this.offlineToOnlineSubject.asObservable();
  private readonly onlineToOfflineSubject = new Subject<void>();
  /** Emits when the phone has lost its network. */
  readonly onlineToOffline$ = this.onlineToOfflineSubject.asObservable();

  private readonly state = signal(ConnectivityState.Connected);
  readonly connectivityState = this.state.asReadonly();
  private readonly attempt = signal(0);
  /** The current attempt to reach the gateway, counted from 0. */
  readonly retryAttempt = this.attempt.asReadonly();
  private readonly countdown = signal(0);
  /** Seconds until the next attempt. */
  readonly nextRetryCountdown = this.countdown.asReadonly();
  readonly totalRetries = RETRY_DELAYS.length;

  private currentStatus?: ConnectionStatus;
  /** The newest status, even while the aircraft is still being asked about it. */
  private latestReport?: ConnectionStatus;
  /** The health check or, after its end, the background poll. Only one of them runs at a time. */
  private checking = Subscription.EMPTY;

  constructor() {
    this.destroyRef.onDestroy(() => this.stopChecking());
  }

  /** Reads the first status and then follows the phone's network. */
  async init() {
    // Wait for each call to finish, because simultaneous first calls would each create a plugin of their own.
    await Network.addListener('networkStatusChange', (status) => void this.syncStatus(status));
    const status = await Network.getStatus();
    // A change that was reported in the meantime is newer.
    const counted = !this.latestReport && (await this.asItCounts(status));
    if (!counted) return;
    this.setStatus(counted);
    if (counted.connected) this.performHealthCheck();
    else this.state.set(ConnectivityState.NoNetwork);
  }

  /**
   * Handles a status from the phone. Resolves once that is done, or once the status is ignored because the network was back within seconds.
   */
  async syncStatus(status: ConnectionStatus) {
    const counted = await this.asItCounts(status);
    if (!counted) return;
    // Nothing has changed. Travellers who continue without a network aren't taken to the offline page again.
    if (!counted.connected && this.currentStatus?.connected === false) return;
    if (!counted.connected && this.currentStatus?.connected) await firstValueFrom(timer(SHORT_GAP_MILLIS));
    if (this.latestReport === status) this.handleStatusUpdate(counted);
  }

  async retryConnection() {
    const status = await this.asItCounts(await Network.getStatus());
    if (!status) return;
    if (!status.connected) return this.handleStatusUpdate(status);
    this.setStatus(status);
    this.performHealthCheck();
  }

  /**
   * For pages on board, because a phone in flight mode doesn't report that it has joined the cabin's network. Changes nothing if there is
   * none.
   */
  async lookForAircraft() {
    if (this.currentStatus?.connected === false) await this.syncStatus(await Network.getStatus());
  }

  /** Stops all checks when the app goes to the background. */
  pauseBackgroundPoll() {
    this.stopChecking();
  }

  resumeBackgroundPoll() {
    this.performHealthCheck();
  }

  /** Shows saved trips or the offline page until the airline can be reached. The replaced page keeps its place in the history. */
  replacePage() {
    const { url } = this.router;
    void this.router.navigateByUrl(savedCopyOf(url) ?? MobileOtherRoutes.Offline, { ...inPlaceOf(url), replaceUrl: true });
  }

  /** Whether the phone is on board and reaches the airline through the aircraft. */
  checkForOnboardNetwork(): Observable<boolean> {
    // Injected only here, because the onboard services themselves depend on this one.
    const aircraft = this.injector.get(AircraftNetwork, null);
    if (!aircraft) return of(false);
    return aircraft.getFlight().pipe(
      switchMap((flight) => (flight ? aircraft.isServiceAvailable() : of(false))),
      catchError(() => of(false)),
    );
  }

  /**
   * In flight mode a phone reports no network, even if it reaches the airline through an aircraft. That counts as connected. Asks the
   * aircraft only then, because on the ground its portal may take a long time to fail. Returns undefined if a newer status has arrived in
   * the meantime.
   */
  private async asItCounts(status: ConnectionStatus): Promise<ConnectionStatus | undefined> {
    this.latestReport = status;
    const isOnBoard = !status.connected && (await firstValueFrom(this.checkForOnboardNetwork(), { defaultValue: false }));
    if (this.latestReport !== status) return undefined;
    return isOnBoard ? { connected: true, connectionType: 'wifi' } : status;
  }

  private handleStatusUpdate(status: ConnectionStatus) {
    const wasConnected = this.currentStatus?.connected;
    this.setStatus(status);
    if (status.connected) {
      // After a landing the phone's own network replaces the aircraft's, which no longer reached the airline.
      if (!wasConnected || this.state() === ConnectivityState.NoInternet) this.performHealthCheck();
      return;
    }
    this.stopChecking();
    this.state.set(ConnectivityState.NoNetwork);
    if (!this.mustStayOnPage()) this.replacePage();
    if (wasConnected) this.onlineToOfflineSubject.next();
  }

  private setStatus(status: ConnectionStatus) {
    this.latestReport = status;
    this.currentStatus = status;
    this.networkConnectionSubject.next(status);
  }

  /**
   * Travellers who are being charged must see the outcome, and those at the gate their boarding pass. Without the confirmation, somebody
   * who has just paid may pay again.
   */
  private mustStayOnPage() {
    if (this.store.homeWorksOffline.value && this.router.url.startsWith(MobileOtherRoutes.Home)) return true;
    return (
      this.store.commitUnderWay.value ||
      isConfirmation(this.router.url) ||
      OFFLINE_PAGES.some((page) => this.router.url.startsWith(page)) ||
      this.wouldLoseEntries()
    );
  }

  /** Pages for a trip or the account load anew when the traveller comes back, which empties their forms. */
  private wouldLoseEntries() {
    const { url } = this.router;
    const loadsAnew = this.store.inProtectedFlow || url.startsWith(MobileProfileRoutes.Profile);
    return loadsAnew && !savedCopyOf(url) && hasEntries();
  }

  private performHealthCheck() {
    this.stopChecking();
    const isRecovery = this.state() !== ConnectivityState.Connected;
    this.state.set(ConnectivityState.Checking);
    this.checking = concat(...RETRY_DELAYS.map((seconds, attempt) => this.attemptAfter(seconds, attempt)))
      .pipe(first(Boolean, false))
      .subscribe((isReachable) => {
        this.state.set(isReachable ? ConnectivityState.Connected : ConnectivityState.NoInternet);
        this.pollInBackground(isReachable);
        if (!isReachable) return void this.noticeLanding();
        // At the start, the state is already `Connected`. Then only a repeated attempt shows that there was no answer before.
        if (isRecovery || this.attempt() > 0) this.offlineToOnlineSubject.next();
      });
  }

  /**
   * In flight mode, a phone doesn't report that it has left the cabin's network. As long as it counts as connected, the traveller can't
   * find saved trips and passes.
   */
  private async noticeLanding() {
    const status = await Network.getStatus();
    if (status.connected || this.destroyRef.destroyed) return;
    const counted = await this.asItCounts(status);
    if (counted?.connected === false) this.handleStatusUpdate(counted);
  }

  private attemptAfter(seconds: number, attempt: number): Observable<boolean> {
    return defer(() => {
      this.attempt.set(attempt);
      return interval(1000).pipe(
        take(seconds),
        map((passed) => seconds - passed - 1),
        startWith(seconds),
        tap((left) => this.countdown.set(left)),
        takeLast(1),
        switchMap(() => this.isGatewayReachable()),
      );
    });
  }

  /** Begins a new check as soon as the gateway stops answering, or answers again. */
  private pollInBackground(wasReachable: boolean) {
    this.checking = interval(POLL_INTERVAL_MILLIS)
      .pipe(
        switchMap(() => this.isGatewayReachable()),
        filter((isReachable) => isReachable !== wasReachable),
      )
      .subscribe(() => this.performHealthCheck());
  }

  private stopChecking() {
    this.checking.unsubscribe();
    this.countdown.set(0);
  }

  private isGatewayReachable(): Observable<boolean> {
    return this.http.head(this.healthCheckUrl).pipe(
      timeout(HEALTH_CHECK_TIMEOUT_MILLIS),
      map(() => true),
      catchError(() => of(false)),
    );
  }
}
