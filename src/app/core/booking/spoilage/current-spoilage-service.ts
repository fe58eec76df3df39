import { inject, Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { Observable } from 'rxjs';
import { defer, map, of, shareReplay, switchMap, take } from 'rxjs';
import { StoreService } from '../../state/store-service';
import type { SpoilageFactors } from './spoilage-data-service';
import { SpoilageDataService } from './spoilage-data-service';

/** What comes back of the extras of the trip in hand. Each page provides its own. */
@Injectable()
export class CurrentSpoilageService {
  private readonly store = inject(StoreService);
  private readonly data = inject(SpoilageDataService);
  private readonly route = inject(ActivatedRoute);
  /** A kept page meets one trip after the other. */
  private latest?: { recordLocator: string; factors$: Observable<SpoilageFactors> };

  /** Asked once for a trip. After a failure the next subscriber asks again. */
  spoilageForBooking(): Observable<SpoilageFactors> {
    return this.store.booking$.pipe(
      take(1),
      switchMap(({ recordLocator }) => (recordLocator ? this.factorsOf(recordLocator) : of({}))),
    );
  }

  /** Whether something given up on the journey that the page's address names comes back only in part. */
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
