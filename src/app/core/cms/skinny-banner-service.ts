import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { BehaviorSubject, catchError, EMPTY, exhaustMap, filter, merge, switchMap, take, tap, timeout } from 'rxjs';
import { ReadAge } from '../../platform/loading/read-age';
import { NetworkService } from '../../platform/network/network-service';
import { keepSessionText, sessionText } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { DAY, HOUR } from '../model/time/time-lengths';
import { StoreService } from '../state/store-service';
import type { SkinnyBannerEntry } from './cms-content';
import { HomeCmsService } from './home-cms-service';

const DISMISSED = 'dismissedSkinnyBanner';
const LONGEST_WAIT = 30_000;

/** The last message as stored on the device. */
interface KeptBanner {
  banner: SkinnyBannerEntry | null;
  /** In epoch milliseconds. Older versions stored the message alone, which then counts as too old. */
  savedAt?: number;
}

/** The words tell messages apart, because an editor may reuse an entry for another one. */
const wordsOf = ({ text, linkText }: SkinnyBannerEntry) => [text, linkText].join(' ');

/** Provides the message at the top of several pages: an operational alert, or else news. */
@Injectable({ providedIn: 'root' })
export class SkinnyBannerService {
  private readonly cms = inject(HomeCmsService);
  private readonly network = inject(NetworkService);
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly router = inject(Router);

  private readonly skinnyBannerDataSubject = new BehaviorSubject<SkinnyBannerEntry | null>(null);
  readonly skinnyBannerData$ = this.skinnyBannerDataSubject.asObservable();
  /** Until the airline answers, this is the last message from the device if it is less than a day old, so that pages show it at once. */
  readonly skinnyBannerData = toSignal(this.skinnyBannerData$, { requireSync: true });
  private readonly closed = signal(sessionText(DISMISSED));
  /** False once the traveller has closed this message, until there is another one or the app is restarted. */
  readonly showSkinnyBanner = computed(() => {
    const [banner, closed] = [this.skinnyBannerData(), this.closed()];
    return closed === null || (!!banner && closed !== wordsOf(banner));
  });
  private readonly lastRead = new ReadAge(HOUR);

  constructor() {
    this.storage.getItem<KeptBanner>(AppStorageKey.SkinnyBanner).subscribe((last) => {
      if (this.lastRead.isTooOld() && last?.savedAt && Date.now() - last.savedAt < DAY) this.skinnyBannerDataSubject.next(last.banner);
    });
  }

  /** Requests the message as soon as there is a network, and again at the first opportunity once it is too old. */
  getSkinnyBannerCms() {
    const connected$ = this.network.networkConnection$.pipe(
      filter(({ connected }) => connected),
      take(1),
    );
    const atNextPage$ = this.router.events.pipe(
      filter((event) => event.type === EventType.NavigationEnd),
      switchMap(() => connected$),
    );
    merge(connected$, atNextPage$, this.network.offlineToOnline$, this.store.appIsOpen$.pipe(filter(Boolean)))
      .pipe(
        filter(() => this.lastRead.isTooOld()),
        exhaustMap(() => this.load()),
      )
      .subscribe();
  }

  closeSkinnyBanner() {
    const banner = this.skinnyBannerData();
    if (!banner) return;
    const words = wordsOf(banner);
    keepSessionText(DISMISSED, words);
    this.closed.set(words);
  }

  private load() {
    return this.cms.getSkinnyBanner().pipe(
      timeout(LONGEST_WAIT),
      tap(({ data }) => {
        this.lastRead.renew();
        const items = data?.skinnyBannerCollection?.items ?? [];
        const chosen = items.find(({ operationalAlert }) => operationalAlert) ?? items[0] ?? null;
        this.skinnyBannerDataSubject.next(chosen);
        const kept: KeptBanner = { banner: chosen, savedAt: Date.now() };
        this.storage.setItem(AppStorageKey.SkinnyBanner, kept);
      }),
      // Pages keep the last message until there is an answer.
      catchError(() => EMPTY),
    );
  }
}
