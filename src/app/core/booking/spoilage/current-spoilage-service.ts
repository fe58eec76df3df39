import { inject, Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { Observable } from 'rxjs';
import { defer, map, of, shareReplay, switchMap, take } from 'rxjs';
import { StoreService } from '../../state/store-service';
import type { SpoilageFactors } from './spoilage-data-service';
import { SpoilageDataService } from './spoilage-data-service';

/** Knows how much of the price of the current trip's extras is refunded. Each page provides its own instance. */
@Injectable()
export class CurrentSpoilageService {
  private readonly store = inject(StoreService);
  private readonly data = inject(SpoilageDataService);
  private readonly route = inject(ActivatedRoute);
  /** Pages are kept alive, so one page can show several trips in turn. */
  private latest?: { recordLocator: string; factors$: Observable<SpoilageFactors> };

  /** Sends one request per trip. After a failure the next subscriber tries again. */
  spoilageForBooking(): Observable<SpoilageFactors> {
    return this.store.booking$.pipe(
      take(1),
      switchMap(({ recordLocator }) => (recordLocator ? this.factorsOf(recordLocator) : of({}))),
    );
  }

  /** Whether anything given up on the journey in the page's address is refunded only in part. */
  journeyHasSpoilage(): Observable<boolean> {
    return this.route.queryParamMap.pipe(
      map((query) => query.get('journeyKey')),
      switchMap((journeyKey) =>
        journeyKey ? this.spoilageForBooking().pipe(map((factors) => (factors[journeyKey] ?? 1) < 1)) : of(false),
      ),
    );
  }

  private factorsOf(recordLocator: string) {
    if (this.latest?.recordLocator !== recordLocator) {
      const factors$ = defer(() => this.data.getSpoilageForBooking(recordLocator)).pipe(shareReplay(1));
      this.latest = { recordLocator, factors$ };
    }
    return this.latest.factors$;
  }
}
