import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { Subscription } from 'rxjs';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import type { BoardingPassCacheRecord, ShownPasses } from './boarding-pass';
import { missingPartsOf, shouldCacheNewData, utcTtlOf, validBoardingPass, withoutPapers } from './saved-pass-rules';

/** Keeps the passes of the traveller's next journey on the device, for a gate without a network. */
@Injectable({ providedIn: 'root' })
export class BoardingPassCacheService {
  private readonly storage = inject(StorageService);
  private readonly isThere = signal(false);
  private readonly journeyKey = signal<string | null>(null);
  private saving = Subscription.EMPTY;

  readonly hasCachedBoardingPass = this.isThere.asReadonly();
  readonly cachedBoardingPassJourneyKey = this.journeyKey.asReadonly();

  constructor() {
    this.loadCachedBoardingPasses();
  }

  /** Looks what is there, and drops what has had its day. */
  loadCachedBoardingPasses() {
    this.getCachedBoardingPass().subscribe((record) => {
      this.isThere.set(!!record);
      if (!record) return this.journeyKey.set(null);
      if (validBoardingPass(record) && !missingPartsOf(record).length) this.journeyKey.set(record.flightStatusResult.journey.journeyKey);
      else this.deleteCachedBoardingPasses();
    });
  }

  refreshCachedBoardingPasses() {
    this.loadCachedBoardingPasses();
  }

  getCachedBoardingPass(): Observable<BoardingPassCacheRecord | null> {
    return this.storage.getItem<BoardingPassCacheRecord>(AppStorageKey.BoardingPassCache);
  }

  /** Saves the passes, unless those of an earlier flight are still needed. `journeyKeys` are all that the booking has. */
  cacheBoardingPasses(shown: ShownPasses, journeyKeys: readonly string[]) {
    const { statusPacks, journey } = shown.flightStatusResult;
    if (statusPacks[journey.journeyKey]?.status === FlightStatus.Past) return;
    // Nobody is checked in any more.
    if (!shown.boardingPasses.boardingPasses?.length) return this.forget(journey.journeyKey);
    this.saving.unsubscribe();
    this.saving = this.getCachedBoardingPass().subscribe((stored) => {
      if (!shouldCacheNewData(stored, shown, journeyKeys)) return;
      const record: BoardingPassCacheRecord = { ...shown, passengers: withoutPapers(shown.passengers), utcTtl: utcTtlOf(shown) };
      this.storage.setItem(AppStorageKey.BoardingPassCache, record);
      this.isThere.set(true);
      this.journeyKey.set(journey.journeyKey);
    });
  }

  /** For a journey whose passes no longer hold. */
  forget(journeyKey: string) {
    if (this.journeyKey() === journeyKey) this.deleteCachedBoardingPasses();
  }

  /** What is just being saved goes too: whoever signs out leaves no pass behind. */
  deleteCachedBoardingPasses() {
    this.saving.unsubscribe();
    this.storage.removeItem(AppStorageKey.BoardingPassCache).subscribe(() => {
      this.isThere.set(false);
      this.journeyKey.set(null);
    });
  }
}
