import { inject, Injectable } from '@angular/core';
import { Network } from '@capacitor/network';
import type { Observable } from 'rxjs';
import { defer, filter, map, Subject, switchMap, tap, timer } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { SessionService } from '../../core/session/session-service';
import { TimerService } from '../../core/session/timer-service';
import { StoreService } from '../../core/state/store-service';
import { NativePlugins } from '../../platform/device/native-plugins';
import { NetworkService } from '../../platform/network/network-service';
import { NetworkCalls } from './network-calls';
import { injectNetworkConnected } from './network-connected';

/** Stops the clocks while the app is in the background, and resumes everything when the traveller returns. */
@Injectable({ providedIn: 'root' })
export class Foreground {
  private readonly plugins = inject(NativePlugins);
  private readonly network = inject(NetworkService);
  private readonly savedPasses = inject(BoardingPassCacheService);
  private readonly timers = inject(TimerService);
  private readonly session = inject(SessionService);
  private readonly store = inject(StoreService);
  private readonly calls = inject(NetworkCalls);
  private readonly networkConnected = injectNetworkConnected();

  async follow() {
    const changes = new Subject<boolean>();
    // If the traveller leaves again at once, the clocks must not run.
    changes.pipe(switchMap((isActive) => (isActive ? this.comeBack() : this.leave()))).subscribe();
    const { App } = await this.plugins.app();
    await App.addListener('appStateChange', ({ isActive }) => changes.next(isActive));
    // The traveller may have been away before this listener was ready.
    if (this.session.sessionData.expiry) this.startClocks();
  }

  private comeBack(): Observable<void> {
    return defer(() => this.learnOfNetwork()).pipe(
      tap(() => {
        this.startClocks();
        if (this.networkConnected()) {
          this.savedPasses.refreshCachedBoardingPasses();
          this.network.resumeBackgroundPoll();
        }
        this.store.appIsOpenSubject.next(true);
      }),
    );
  }

  /** Starts the clocks. They announce at once what expired in the meantime. */
  private startClocks() {
    this.timers.restoreTimers();
    this.session.resetTimeouts();
  }

  /**
   * It takes a while until a network counts as lost, and the clocks don't wait for that. If there was no network before, the phone may have
   * joined an aircraft's in the meantime, as the wifi page tells travellers to do.
   */
  private async learnOfNetwork() {
    const status = await Network.getStatus();
    if (status.connected && this.networkConnected()) return;
    const handled = this.network.syncStatus(status);
    if (status.connected) await handled;
  }

  private leave(): Observable<void> {
    this.timers.pauseTimers();
    this.session.clearTimeouts();
    this.network.pauseBackgroundPoll();
    this.store.appIsOpenSubject.next(false);
    // A browser also hides a page that another one replaces, such as the login, and the answer with the new token would be lost. There the
    // timer never fires.
    return timer(0).pipe(
      filter(() => this.store.inProtectedFlow),
      map(() => this.calls.refreshNavTokenNetworkCalls()),
    );
  }
}
