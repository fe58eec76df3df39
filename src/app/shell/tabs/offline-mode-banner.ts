/*
 * Turns the network's state into one line of text. The state, the retries and the countdown come
 * straight from the network service's signals. The time comes from storage: it is written when the
 * app comes online and read back when the connection is missing, so it survives a restart.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, distinctUntilChanged, map, startWith, switchMap } from 'rxjs';
import { NetworkService } from '../../platform/network/network-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';

/** Shows above the tabs that the airline can't be reached, since when, and whether the app is trying again. */
@Component({
  selector: 'booking-mobile-offline-mode-banner',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- Always rendered, because the picture can't be loaded once the network has gone. -->
    <section
      class="strip toasts-above"
      aria-label="Connection"
      [class.checking]="state() === 'checking'"
      [hidden]="state() === 'connected'"
    >
      <img src="assets/icons/offline.svg" width="14" height="13" alt="offline" />
      @switch (state()) {
        @case ('checking') {
          <span>{{ attempt() }}</span>
        }
        @case ('no-internet') {
          <span role="status">Could not connect - <button type="button" (click)="retry()">Retry</button></span>
        }
        @case ('no-network') {
          <span role="status">Offline as of {{ lastSynced() }}</span>
        }
      }
    </section>
  `,
  styleUrl: './offline-mode-banner.css',
})
export class OfflineModeBanner {
  private readonly network = inject(NetworkService);
  private readonly storage = inject(StorageService);

  protected readonly state = this.network.connectivityState;
  protected readonly attempt = computed(() => {
    const seconds = this.network.nextRetryCountdown();
    const wait = seconds > 0 ? ` - next in ${seconds}s` : '';
    // The retries count from zero, the text from one: 2 retries with 4 seconds to wait become
    // "Connecting (attempt 3/5) - next in 4s". At 0 seconds the last part is left out.
    return `Connecting (attempt ${this.network.retryAttempt() + 1}/${this.network.totalRetries})${wait}`;
  });
  /** When the app last came online. Undefined while it is online. */
  private readonly lastOnline = signal<Date | undefined>(undefined);
  /**
   * Recalculated when `lastOnline` changes, not as the clock moves on. Without a stored moment,
   * the current time is shown.
   */
  protected readonly lastSynced = computed(() => {
    const now = new Date();
    const moment = this.lastOnline() ?? now;
    // Gives "07:05 pm", with two digits for the hour.
    const time = moment.toLocaleTimeString('en-US', { hour: '2-digit', minute: '2-digit' }).toLowerCase();
    if (moment.getDate() === now.getDate()) return time;
    return `${time} - ${moment.toLocaleDateString('en-US', { month: 'short', day: 'numeric' })}`;
  });

  constructor() {
    // A connection that changes again within a second is ignored. The `null` comes after that
    // delay, so the stored time is read at once, before the network has reported anything.
    // Repeated reports of the same state are dropped, so the stored time stays that of the change
    // to online. If the state changes while storage is still being read, `switchMap` discards the
    // late answer.
    this.network.networkConnection$
      .pipe(
        debounceTime(1000),
        map(({ connected }) => connected),
        startWith(null),
        distinctUntilChanged(),
        switchMap((isOnline) => (isOnline ? this.noteOnline() : this.readLastOnline())),
        takeUntilDestroyed(),
      )
      .subscribe((moment) => this.lastOnline.set(moment));
  }

  protected retry() {
    void this.network.retryConnection();
  }

  private noteOnline() {
    // The written moment isn't passed on: `undefined` clears `lastOnline` while the app is online.
    return this.storage.setItem(AppStorageKey.LastOnline, new Date()).pipe(map(() => undefined));
  }

  private readLastOnline() {
    // The date comes back from storage as text. If nothing has been stored yet, the current time
    // takes its place.
    return this.storage.getItem<string>(AppStorageKey.LastOnline).pipe(map((stored) => (stored ? new Date(stored) : new Date())));
  }
}
