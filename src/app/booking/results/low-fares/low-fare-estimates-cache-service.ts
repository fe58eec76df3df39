import type { WritableSignal } from '@angular/core';
import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, finalize, forkJoin, map, of, retry, tap } from 'rxjs';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import type { LowFareEstimate } from '../../../core/model/flights/low-fares';
import { ErrorService } from '../../../platform/errors/error-service';
import { LowFareService } from './low-fare-service';

/** The lowest prices of the days around the searched ones; undefined if not known. */
export interface LowFareEstimates {
  outboundLowFares?: readonly LowFareEstimate[];
  inboundLowFares?: readonly LowFareEstimate[];
}

/** Keeps the lowest prices of the days around the searched ones, for the day strips. */
@Injectable({ providedIn: 'root' })
export class LowFareEstimatesCacheService {
  private readonly lowFares = inject(LowFareService);
  private readonly errors = inject(ErrorService);

  readonly outboundEstimates = signal<readonly LowFareEstimate[]>([]);
  readonly inboundEstimates = signal<readonly LowFareEstimate[]>([]);
  readonly isLoadingOutbound = signal(false);
  readonly isLoadingInbound = signal(false);
  private areInPoints = false;

  /** Loads the days around a search. Never fails, because flights can be bought without them; the current days then stay. */
  load({ origin, destination, beginDate, endDate }: AvailabilityRequest, pointsRequest: boolean): Observable<LowFareEstimates> {
    const around = (day: string, isLoading: WritableSignal<boolean>, route: { origin: string; destination: string }) => {
      isLoading.set(true);
      return this.lowFares.getLowFaresEstimate(day, { ...route, pointsRequest }).pipe(
        retry(1),
        map(({ data }) => data?.lowfareEstimate?.lowFares ?? undefined),
        catchError(() => of(undefined)),
        finalize(() => isLoading.set(false)),
      );
    };
    return forkJoin([
      around(beginDate, this.isLoadingOutbound, { origin, destination }),
      endDate ? around(endDate, this.isLoadingInbound, { origin: destination, destination: origin }) : of(undefined),
    ]).pipe(
      map(([outboundLowFares, inboundLowFares]) => {
        if (!outboundLowFares && !inboundLowFares) this.errors.processError(new Error('Error loading low fares'));
        return { ...(outboundLowFares && { outboundLowFares }), ...(inboundLowFares && { inboundLowFares }) };
      }),
      tap((found) => this.show(found, pointsRequest)),
    );
  }

  show({ outboundLowFares, inboundLowFares }: LowFareEstimates, inPoints: boolean) {
    // The current prices can't be used in another currency.
    if (inPoints !== this.areInPoints) this.resetCache();
    this.areInPoints = inPoints;
    if (outboundLowFares) this.outboundEstimates.set(outboundLowFares);
    if (inboundLowFares) this.inboundEstimates.set(inboundLowFares);
  }

  resetCache() {
    this.outboundEstimates.set([]);
    this.inboundEstimates.set([]);
  }
}
