/*
 * Loads the pay-monthly offer at the start and again when an amount changes, but holds the amounts
 * still during a payment. Payment signals feed a linked signal, whose value an effect converts to
 * hundredths for the provider. The call needs an injection context.
 */
import { effect, inject, linkedSignal, untracked } from '@angular/core';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { PaymentService } from '../purchase/payment-service';
import { PaymentSubmission } from '../submission/payment-submission';
import { UpliftService } from './uplift-service';

const AMOUNTS = ['totalDue', 'totalAmount', 'appliedPoints', 'pointBalance'] as const;
type Amounts = Record<(typeof AMOUNTS)[number], number>;

/** Keeps the provider's offer in line with the amount due, as long as the calling component exists. */
export function followWithOffer() {
  const [uplift, payment, { phase }] = [inject(UpliftService), inject(PaymentService), inject(PaymentSubmission)];
  const readAmounts = (): Amounts => {
    const { totalDue, totalAmount, appliedPoints, pointBalance } = payment;
    return { totalDue: totalDue(), totalAmount: totalAmount(), appliedPoints: appliedPoints(), pointBalance: pointBalance() };
  };
  /** Doesn't change during a payment, because the card is only valid for one order. */
  const amounts = linkedSignal<{ isFree: boolean; amounts: Amounts }, Amounts>({
    source: () => ({ isFree: phase() === 'idle', amounts: readAmounts() }),
    // If the total goes from 120 to 150 during a payment, 120 stays until the phase is idle again.
    // The first run has no earlier value to keep.
    computation: ({ isFree, amounts: now }, before) => (isFree || !before ? now : before.value),
    // Each run builds a new object, which would otherwise count as a change.
    equal: (a, b) => AMOUNTS.every((name) => a[name] === b[name]),
  });
  uplift.initialize(true, 'mobile');
  effect(() => {
    const { totalDue, totalAmount, appliedPoints, pointBalance } = amounts();
    const points = {
      pointsName: LOYALTY_REWARD_NAME,
      pointsUsed: appliedPoints,
      pointsRemaining: pointBalance - appliedPoints,
      originalOrderAmount: Math.round(totalAmount * 100),
    };
    // Signals read inside load() must not trigger this effect. Rounding turns 19.99 * 100, which
    // is slightly below 1999, into 1999.
    untracked(() => uplift.load(true, Math.round(totalDue * 100), points));
  });
}
