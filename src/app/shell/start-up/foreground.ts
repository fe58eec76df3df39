import { inject, Injectable } from '@angular/core';
import { Network } from '@capacitor/network';
import type { Observable } from 'rxjs';
import { defer, of, Subject, switchMap, tap } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { SessionService } from '../../core/session/session-service';
import { TimerService } from '../../core/session/timer-service';
import { StoreService } from '../../core/state/store-service';
import { NativePlugins } from '../../platform/device/native-plugins';
import { NetworkService } from '../../platform/network/network-service';
import { injectNetworkConnected } from './network-connected';

/** Stops the clocks while the app is in the background, and takes everything up again when the traveller comes back. */
@Injectable({ providedIn: 'root' })
export class Foreground {
  private readonly plugins = inject(NativePlugins);
  private readonly network = inject(NetworkService);
  private readonly savedPasses = inject(BoardingPassCacheService);
  private readonly timers = inject(TimerService);
  private readonly session = inject(SessionService);
  private readonly store = inject(StoreService);
  private readonly networkConnected = injectNetworkConnected();

  async follow() {
    const changes = new Subject<boolean>();
    // Whoever leaves again at once must not find the clocks running.
    changes.pipe(switchMap((isActive) => (isActive ? this.comeBack() : this.leave()))).subscribe();
    const { App } = await this.plugins.app();
    await App.addListener('appStateChange', ({ isActive }) => changes.next(isActive));
    // The traveller may have been away while all this was still on its way.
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

  /** What ran out meanwhile is announced at once. */
  private startClocks() {
    this.timers.restoreTimers();
    this.session.resetTimeouts();
  }

  /**
   * A lost network is believed only after a while, for which the clocks don't wait. Still without one, the phone may have joined that of an
   * aircraft meanwhile, as the page about wifi on board tells travellers to.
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
    return of(undefined);
  }
}
