import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defaultIfEmpty, defer, forkJoin, map, merge, of, switchMap, tap } from 'rxjs';
import { dataOf, failureOf } from '../core/api/failure';
import { VexaApiService } from '../core/api/vexa-api-service';
import { VexaServiceName } from '../core/api/vexa-service-name';
import type { Booking } from '../core/model/booking/booking';
import { addAmounts } from '../core/model/money/amounts';
import { PaymentCode } from '../core/model/payment/payment-code';
import { StoreService } from '../core/state/store-service';
import type { DeviceKey } from '../platform/storage/storage-keys';
import { StorageKey } from '../platform/storage/storage-keys';
import { StorageService } from '../platform/storage/storage-service';
import type { AccrualEstimate, InputAccrualEstimate } from './accrual-estimate';
import { ACCRUAL_ESTIMATE, findBooker, inputFor, totalInputFor } from './accrual-estimate';
import type { RewardLine } from './reward-categories';
import { feesOnJourney, feeTypesOf, rewardCategoriesOf, rewardLines } from './reward-categories';

/** The only line of a list without any points. */
const NO_POINTS: RewardLine = { categoryName: 'No Points Earned', points: 0 };

/**
 * Estimates the points that a booking earns for the guest who made it. The device stores each estimate by the value of the points used for
 * payment, so that all pages of a purchase show the same numbers.
 */
@Injectable({ providedIn: 'root' })
export class MonetaryCardholderService {
  private readonly api = inject(VexaApiService);
  private readonly storage = inject(StorageService);
  /** How often the stored estimates have been cleared. */
  private clearings = 0;

  constructor() {
    const { tokenExpired$, bookingReset$ } = inject(StoreService);
    merge(tokenExpired$, bookingReset$).subscribe(() => this.clearTavroPointCache());
  }

  getTotalAccrualEstimate(booking: Booking, pointsApplied = 0): Observable<number> {
    return defer(() => {
      const booker = findBooker(booking);
      if (!booker) return of(0);
      const { clearings } = this;
      const estimate = defer(() => {
        // The latest total belongs to another trip or price, and must not be shown if this estimate fails.
        this.storage.removeItem(StorageKey.TotalPointsEarned);
        return this.estimate(twoWays(booking).map((journey) => totalInputFor(booking, journey, booker, pointsApplied)));
      });
      return this.recall(StorageKey.TotalPointsEarnedMap, purchaseOf(booking, pointsApplied), estimate).pipe(
        // Also stores a total that came from the device, because the confirmation page shows the latest one.
        tap((total) => this.keep(StorageKey.TotalPointsEarned, total, clearings)),
      );
    });
  }

  /** The points by category. */
  getAccrualBreakdownEstimate(booking: Booking | null, pointsApplied = 0): Observable<RewardLine[]> {
    return defer(() => {
      const booker = booking && findBooker(booking);
      if (!booker) return of([NO_POINTS]);
      const ways = twoWays(booking).map((journey) => ({
        journey,
        categories: rewardCategoriesOf(feesOnJourney(booker, journey), [journey]),
      }));
      const estimateOf = (category: string) => {
        const earning = ways.filter(({ categories }) => categories.includes(category));
        const scope = { pointsApplied, feeTypes: feeTypesOf(category) };
        return this.estimate(earning.map(({ journey }) => inputFor(booking, journey, booker, scope)));
      };
      const categories = rewardCategoriesOf(booker.fees ?? [], booking.journeys);
      const breakdown = defer(() => forkJoin(categories.map(estimateOf))).pipe(
        defaultIfEmpty([]),
        map((points) => rewardLines(new Map(categories.map((category, i) => [category, points[i]!])))),
      );
      return this.recall(StorageKey.PointsBreakdown, purchaseOf(booking, pointsApplied), breakdown);
    });
  }

  /** The lines of the breakdown, to show while their points are loading. */
  getFormattedRewardCategoriesFromBooking(booking: Booking): RewardLine<null>[] {
    const booker = findBooker(booking);
    const categories = booker ? rewardCategoriesOf(booker.fees ?? [], booking.journeys) : [];
    return rewardLines(new Map(categories.map((category) => [category, null])));
  }

  /** The value of the points that paid for part of the booking. */
  getPointsAppliedFromBooking({ payments }: Booking): number {
    return addAmounts(
      ...(payments ?? []).filter(({ code }) => code === PaymentCode.PointsAsMoney).map(({ amounts }) => amounts?.amount ?? 0),
    );
  }

  clearTavroPointCache() {
    this.clearings += 1;
    for (const key of [StorageKey.TotalPointsEarned, StorageKey.TotalPointsEarnedMap, StorageKey.PointsBreakdown])
      this.storage.removeItem(key);
  }

  isTotalPointsInCache(): Observable<boolean> {
    return this.getTotalPointsFromCache().pipe(map((total) => total !== null));
  }

  getTotalPointsFromCache(): Observable<number | null> {
    return this.storage.getItem<number>(StorageKey.TotalPointsEarned);
  }

  private estimate(inputs: readonly InputAccrualEstimate[]): Observable<number> {
    const requests = inputs.map((inputAccrualEstimate) =>
      this.api
        .graphQuery<AccrualEstimate>({ ...ACCRUAL_ESTIMATE, variables: { inputAccrualEstimate } }, VexaServiceName.LoyaltyService)
        .pipe(
          map((reply) => {
            const { accrualEstimate } = dataOf(reply);
            if (!accrualEstimate) throw failureOf({ message: 'The answer holds no estimate.' });
            return accrualEstimate.pointEstimate ?? 0;
          }),
        ),
    );
    return forkJoin(requests).pipe(
      defaultIfEmpty([]),
      map((points) => points.reduce((sum, each) => sum + each, 0)),
    );
  }

  /** Returns the value stored for this purchase. If there is none, requests it and stores the answer. */
  private recall<T>(key: DeviceKey, purchase: string, ask: Observable<T>): Observable<T> {
    const { clearings } = this;
    const read = defer(() => this.storage.getItem<Partial<Record<string, T>>>(key));
    const askAndKeep = ask.pipe(
      switchMap((answer) =>
        read.pipe(
          map((kept) => {
            this.keep(key, { ...kept, [purchase]: answer }, clearings);
            return answer;
          }),
        ),
      ),
    );
    return read.pipe(
      switchMap((kept) => {
        const known = kept?.[purchase];
        return known === undefined ? askAndKeep : of(known);
      }),
    );
  }

  /** Stores nothing if the booking or its prices have changed since the request, because the estimate is out of date. */
  private keep(key: DeviceKey, value: unknown, clearings: number) {
    if (clearings === this.clearings) this.storage.setItem(key, value);
  }
}

/** Identifies what is paid for. The device may still have the estimates of a trip that was never bought. */
const purchaseOf = ({ journeys, breakdown }: Booking, pointsApplied: number) =>
  [...journeys.map(({ journeyKey }) => journeyKey), breakdown?.totalAmount, pointsApplied].join(' ');

/** Only the first two journeys count. */
const twoWays = ({ journeys }: Booking) => journeys.slice(0, 2);
