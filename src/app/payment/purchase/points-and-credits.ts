import type { Signal } from '@angular/core';
import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, filter, Subject } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { roundAmount } from '../../core/model/money/amounts';
import { StoreService } from '../../core/state/store-service';
import { pointsInDollars, rewardLimits } from './reward-limits';

/** What the points and credits may pay for. */
interface Price {
  booking: Signal<Booking | null>;
  due: Signal<{ dollars: number; points: number }>;
  /** In dollars: seats, bags and extras. */
  extras: Signal<number>;
  /** What the bundles cost that are priced in points: these are paid with them, whatever the traveller asks for. */
  pointsOfBundles: Signal<number>;
}

const clamp = (amount: number, max: number) => Math.min(Math.max(amount, 0), max);

/**
 * What the traveller gives from the account, points and flight credits, never more than the booking can take. The store has it, since
 * trip protection insures what is left to pay.
 */
export function pointsAndCredits({ booking, due, extras, pointsOfBundles }: Price) {
  const store = inject(StoreService);
  // Below 0 they are not known.
  const [loyaltyPoints, creditShell] = [store.loyaltyPoints$, store.creditShell$].map((each) => toSignal(each, { requireSync: true }));
  const pointBalance = computed(() => Math.max(loyaltyPoints!(), 0));
  const creditBalance = computed(() => Math.max(creditShell!(), 0));
  const appliedPoints = toSignal(store.appliedTavroPoints$, { requireSync: true });
  const appliedFlightCredits = toSignal(store.appliedFlightCredits$, { requireSync: true });
  const limits = computed(() => {
    const balances = { points: pointBalance(), credits: creditBalance() };
    return rewardLimits(booking(), due(), balances, { points: appliedPoints(), credits: appliedFlightCredits() }, extras());
  });
  const pointRebalance$ = new Subject<void>();

  const applyPoints = (points: number) => {
    store.appliedLoyaltyPointsSubject.next(points);
    store.appliedTavroPointsSubject.next(points);
  };
  const updatePoints = (points: number) => applyPoints(clamp(pointsOfBundles() || Math.floor(points || 0), limits().points));
  const updateCredits = (dollars: number) => store.appliedFlightCreditsSubject.next(clamp(roundAmount(dollars || 0), limits().credits));
  const clear = () => {
    applyPoints(0);
    store.appliedFlightCreditsSubject.next(0);
  };

  // What pays for a trip stands while it is being paid, and afterwards.
  combineLatest([store.booking$, store.commitUnderWay, store.bookingCommitted$])
    .pipe(filter(([, isUnderWay, isCommitted]) => !isUnderWay && !isCommitted))
    .subscribe(() => {
      if (appliedPoints() <= limits().points && appliedFlightCredits() <= limits().credits) return;
      updatePoints(0);
      updateCredits(0);
      pointRebalance$.next();
    });
  // A booking that is made and still owes something has used its points up.
  store.commitUnderWay
    .pipe(filter((isUnderWay) => !isUnderWay && store.bookingCommittedSubject.value && due().dollars > 0))
    .subscribe(clear);

  return {
    pointBalance,
    creditBalance,
    maxPoints: computed(() => limits().points),
    maxCredits: computed(() => limits().credits),
    appliedPoints,
    appliedPointsMonetized: computed(() => pointsInDollars(appliedPoints())),
    appliedFlightCredits,
    pointRebalance$,
    updatePoints,
    updateCredits,
    clear,
  };
}
