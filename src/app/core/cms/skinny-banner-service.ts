import { inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { BehaviorSubject, catchError, EMPTY, exhaustMap, filter, merge, switchMap, take, takeWhile, tap, timeout } from 'rxjs';
import { NetworkService } from '../../platform/network/network-service';
import { keepSessionText, sessionText } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { DAY } from '../model/time/time-lengths';
import { StoreService } from '../state/store-service';
import type { SkinnyBanner } from './cms-content';
import { HomeCmsService } from './home-cms-service';

const DISMISSED = 'dismissedSkinnyBanner';
const LONGEST_WAIT = 30_000;

/** The last message as stored on the device. */
interface KeptBanner {
  banner: SkinnyBanner | null;
  /** In epoch milliseconds. Older versions stored the message alone, which then counts as too old. */
  savedAt?: number;
}

/** Provides the message at the top of several pages: an operational alert, or else news. */
@Injectable({ providedIn: 'root' })
export class SkinnyBannerService {
  private readonly cms = inject(HomeCmsService);
  private readonly network = inject(NetworkService);
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly router = inject(Router);

  private readonly skinnyBannerDataSubject = new BehaviorSubject<SkinnyBanner | null>(null);
  readonly skinnyBannerData$ = this.skinnyBannerDataSubject.asObservable();
  /** Until the airline answers, this is the last message from the device if it is less than a day old, so that pages show it at once. */
  readonly skinnyBannerData = toSignal(this.skinnyBannerData$, { requireSync: true });
  private readonly isAllowed = signal(sessionText(DISMISSED) === null);
  /** False once the traveller has closed the message, until the app is restarted. */
  readonly showSkinnyBanner = this.isAllowed.asReadonly();
  private hasAnswer = false;

  constructor() {
    this.storage.getItem<KeptBanner>(AppStorageKey.SkinnyBanner).subscribe((last) => {
      if (!this.hasAnswer && last?.savedAt && Date.now() - last.savedAt < DAY) this.skinnyBannerDataSubject.next(last.banner);
    });
  }

  /** Requests the message as soon as there is a network, and again at each opportunity until there is an answer. */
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
        takeWhile(() => !this.hasAnswer),
        exhaustMap(() => this.load()),
      )
      .subscribe();
  }

  closeSkinnyBanner() {
    keepSessionText(DISMISSED, 'true');
    this.isAllowed.set(false);
  }

  private load() {
    return this.cms.getSkinnyBanner().pipe(
      timeout(LONGEST_WAIT),
      tap(({ data }) => {
        this.hasAnswer = true;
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
