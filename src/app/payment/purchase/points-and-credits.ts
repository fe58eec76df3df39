import type { Signal } from '@angular/core';
import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, distinctUntilChanged, filter, map, merge, Subject } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { isTravelProBooking } from '../../core/model/booking/booking-predicates';
import { roundAmount } from '../../core/model/money/amounts';
import { StoreService } from '../../core/state/store-service';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { Rewards } from './reward-limits';
import { NO_REWARDS, pointsInDollars, rewardLimits } from './reward-limits';

/** What points and credits can be used for. */
interface Price {
  booking: Signal<Booking | null>;
  due: Signal<{ dollars: number; points: number }>;
  /** Seats, bags and extras, in dollars. */
  extras: Signal<number>;
  /** The price of bundles that are priced in points. Points pay for these, whatever amount the traveller enters. */
  pointsOfBundles: Signal<number>;
}

const clamp = (amount: number, max: number) => Math.min(Math.max(amount, 0), max);

/**
 * The points and flight credits that the traveller applies, never more than the booking can take. They are kept in the store, because the
 * price of trip protection depends on what is left to pay. They only count while a payment page is open, but what the traveller wants to
 * apply lasts as long as the trip.
 */
export function pointsAndCredits({ booking, due, extras, pointsOfBundles }: Price) {
  const store = inject(StoreService);
  // Below 0 they are unknown.
  const [loyaltyPoints, creditShell] = [store.loyaltyPoints$, store.creditShell$].map((each) => toSignal(each, { requireSync: true }));
  // They can't pay for a travel agency's fare. After a reload, they may arrive before the booking.
  const usable = (balance: number) => (isTravelProBooking(booking()) ? 0 : Math.max(balance, 0));
  const pointBalance = computed(() => usable(loyaltyPoints!()));
  const creditBalance = computed(() => usable(creditShell!()));
  const appliedPoints = toSignal(store.appliedTavroPoints$, { requireSync: true });
  const appliedFlightCredits = toSignal(store.appliedFlightCredits$, { requireSync: true });
  const limits = computed(() => {
    const balances = { points: pointBalance(), credits: creditBalance() };
    return rewardLimits(booking(), due(), balances, { points: appliedPoints(), credits: appliedFlightCredits() }, extras());
  });
  const pointRebalance$ = new Subject<void>();

  // What is wanted for a new trip is stored with everything else that is entered for it. For a booked trip it ends with the visit.
  let wantedForBooked = NO_REWARDS;
  const isBooked = () => !!booking()?.recordLocator;
  const wanted = () => (isBooked() ? wantedForBooked : (readSession<Rewards>(StorageKey.AppliedRewards) ?? NO_REWARDS));
  const want = (rewards: Rewards) => {
    if (isBooked()) wantedForBooked = rewards;
    else writeSession(StorageKey.AppliedRewards, rewards);
  };
  /** The page has asked for what is wanted, but must wait for the balances. */
  let isWaiting = false;

  const setPoints = (points: number) => {
    store.appliedLoyaltyPointsSubject.next(points);
    store.appliedTavroPointsSubject.next(points);
  };
  const applyPoints = (points: number) => setPoints(clamp(pointsOfBundles() || Math.floor(points || 0), limits().points));
  const applyCredits = (dollars: number) => store.appliedFlightCreditsSubject.next(clamp(roundAmount(dollars || 0), limits().credits));
  const updatePoints = (points: number) => {
    applyPoints(points);
    want({ ...wanted(), points: pointsOfBundles() ? 0 : appliedPoints() });
  };
  const updateCredits = (dollars: number) => {
    applyCredits(dollars);
    want({ ...wanted(), credits: appliedFlightCredits() });
  };
  const clear = () => {
    isWaiting = false;
    setPoints(0);
    store.appliedFlightCreditsSubject.next(0);
  };
  /** Applies what the traveller wanted on an earlier visit, or as much of it as the trip takes now. */
  const restore = () => {
    // A payment that is under way may already have used them. If it is refused, the balances are read again.
    isWaiting = store.commitUnderWay.value;
    // Without a booking nothing fits, but the next flights may take them.
    if (isWaiting || !booking()) return;
    const { points, credits } = wanted();
    const [arePointsUnknown, areCreditsUnknown] = [loyaltyPoints!() < 0, creditShell!() < 0];
    applyPoints(points);
    applyCredits(credits);
    const fitting = {
      points: arePointsUnknown ? points : Math.min(points, appliedPoints()),
      credits: areCreditsUnknown ? credits : Math.min(credits, appliedFlightCredits()),
    };
    want(fitting);
    isWaiting = arePointsUnknown || areCreditsUnknown;
    if (fitting.points < points || fitting.credits < credits) pointRebalance$.next();
  };

  /** Applies only as much as still fits the price and the balances. */
  const rebalance = () => {
    if (!booking()) return clear();
    if (appliedPoints() <= limits().points && appliedFlightCredits() <= limits().credits) return;
    updatePoints(appliedPoints());
    updateCredits(appliedFlightCredits());
    pointRebalance$.next();
  };
  // Keeps the applied points and credits during a payment and after it.
  combineLatest([store.booking$, store.commitUnderWay, store.bookingCommitted$])
    .pipe(filter(([, isUnderWay, isCommitted]) => !isUnderWay && !isCommitted))
    .subscribe(rebalance);
  // The traveller may have spent some of them in another tab.
  merge(store.loyaltyPoints$, store.creditShell$)
    .pipe(filter((balance) => balance >= 0 && !store.commitUnderWay.value && !store.bookingCommittedSubject.value))
    .subscribe(() => (isWaiting ? restore() : rebalance()));
  // If a booking was made but still owes something, its points are used up. If the payment for the rest is then refused, its points stay
  // applied: they are still on the booking, which therefore has a balance of 0.
  const owes = () => (booking()?.breakdown?.balanceDue ?? 0) > 0;
  store.commitUnderWay.pipe(filter((isUnderWay) => !isUnderWay && store.bookingCommittedSubject.value && owes())).subscribe(clear);

  const otherTrip$ = store.booking$.pipe(
    map(({ recordLocator }) => recordLocator ?? ''),
    distinctUntilChanged(),
  );
  const isLetGo$ = merge(store.bookingReset$, store.onLogOut$, store.bookingCommitted$.pipe(filter(Boolean)), otherTrip$);
  isLetGo$.subscribe(() => (wantedForBooked = NO_REWARDS));

  return {
    pointBalance,
    creditBalance,
    maxPoints: computed(() => limits().points),
    maxCredits: computed(() => limits().credits),
    appliedPoints,
    appliedPointsMonetized: computed(() => pointsInDollars(appliedPoints())),
    appliedFlightCredits,
    pointRebalance$,
    /** Pays for the bundles that are priced in points. */
    begin: () => applyPoints(0),
    updatePoints,
    updateCredits,
    restore,
    clear,
  };
}
