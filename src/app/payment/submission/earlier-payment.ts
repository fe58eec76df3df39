import { isMonthlyPlan, walletName } from '../../core/booking/paid-with';
import type { Booking, Payment } from '../../core/model/booking/booking';
import { digitsOf } from '../../core/model/forms/field-rule';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { dollarsInPoints } from '../../core/model/money/reward-multipliers';
import { inDollars } from '../../core/model/money/whole-prices';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { PaymentType } from '../../core/model/payment/payment-type';
import { amountsLeft, amountsDue, sumLeft, sumOfPayments, unchargedPayments } from '../../core/model/payment/uncharged-payments';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { PaymentMeans } from '../purchase/payment-means';
import { pointsInDollars } from '../purchase/reward-limits';
import { PaymentStop } from './failure-words';
import type { Press } from './payments-of-press';

const lastDigits = (account: string | null | undefined) => digitsOf(account).slice(-4);

/** The name of the card that a wallet last paid with. The airline doesn't record it. */
const cardInWallet = () => readSession<string>(StorageKey.WalletCard);

/** The tab remembers what pays, because the airline's session keeps the payment, too. */
export function rememberCard(means: PaymentMeans): void {
  if (means.by === 'nothing' || means.by === 'later') return;
  if (means.by !== 'card') writeSession(StorageKey.WalletCard, means.info.card ?? null);
  else if (means.info.selectedPaymentMethod === PaymentType.Uplift) writeSession(StorageKey.PlanCard, lastDigits(means.info.accountNumber));
}

const MONTHLY_PLAN = 'your monthly plan';

/** Compares wallet cards by the name that the wallet gave, because the airline may have recorded a different card number. */
function isPaidWith({ code, details }: Payment, means: PaymentMeans, wallet: string | null): boolean {
  if (means.by === 'nothing' || means.by === 'later' || code !== means.info.paymentMethodCode) return false;
  if (means.by === 'card') return lastDigits(details?.accountNumber) === lastDigits(means.info.accountNumber);
  return !wallet || wallet === means.info.card;
}

/** `amount` is for points and flight credits, in dollars. */
function nameOf(payment: Payment, amount: number, wallet: string | null): string {
  if (payment.code === PaymentCode.PointsAsMoney) return `${dollarsInPoints(amount).toLocaleString('en-US')} points`;
  if (payment.code === PaymentCode.CreditFile) return `${inDollars(amount)} in flight credits`;
  const name = walletName(payment.code);
  if (name) return name + (wallet ? ` (${wallet})` : '');
  return isMonthlyPlan(payment) ? MONTHLY_PLAN : `the card ending in ${lastDigits(payment.details?.accountNumber)}`;
}

/** How to go on without the earlier try. */
function howToBeginAnew({ recordLocator, original, isOnBoard }: Press, dollars: number): string {
  // My Trips only opens once the wifi is paid for.
  if (isOnBoard) return 'go back and choose the wifi again';
  if (!recordLocator) return 'start a new booking';
  // What was booked but only partly charged must not be bought again.
  const isRest = dollars > 0 && dollars === original?.breakdown?.balanceDue;
  return `open your trip again from My Trips and ${isRest ? 'pay the rest there' : 'start the change anew'}`;
}

/**
 * Whether the traveller would pay more than the page shows, in dollars or in points. The refund of a refused commit stays in the session.
 * The page subtracts it from what was chosen since, but the session's balance, which is paid now, doesn't.
 */
function paysWithoutRefund(booking: Booking | null, original: Booking | null): boolean {
  const due = amountsDue(booking, original);
  const left = [...amountsLeft(unchargedPayments(booking, original))];
  const isMore = (balance: number, shown: number, inPoints: boolean) => {
    const given = left.filter(([{ code }]) => (code === PaymentCode.FarePoints) === inPoints).map(([, amount]) => amount);
    return balance > 0 && addAmounts(balance, ...given) > shown;
  };
  const { balanceDue = 0, pointsBalanceDue } = booking?.breakdown ?? {};
  return isMore(balanceDue, due.dollars, false) || isMore(pointsBalanceDue ?? 0, due.points, true);
}

/**
 * Stops a traveller who no longer pays with the same means as in an earlier try, or not as much, and explains how to go on. The payments of
 * a refused commit stay in the session, where nobody can remove them, and the next commit would charge them.
 */
export function refuseOtherMeans(press: Press, booking: Booking | null): void {
  const { means, original, appliedPoints, appliedFlightCredits } = press;
  const { dollars } = amountsDue(booking, original);
  const anew = howToBeginAnew(press, dollars);
  if (paysWithoutRefund(booking, original)) {
    const words = 'Nothing was charged. The refund from your earlier try is still on this booking, so you would pay more than your total.';
    throw new PaymentStop('earlierRefund', `${words} Please ${anew}.`);
  }
  const given = unchargedPayments(booking, original);
  // Fares priced in points are paid with points, whatever pays the rest.
  const left = amountsLeft(given);
  const kept = given.filter((payment) => payment.code !== PaymentCode.FarePoints && left.get(payment));
  if (!kept.length) return;

  const { balanceDue = 0 } = booking?.breakdown ?? {};
  // The airline would take the old price and give back the difference, perhaps to another guest's account or as a flight credit.
  const isTooMuch = balanceDue < 0;
  const fromAccount = ({ code }: Payment) => code === PaymentCode.PointsAsMoney || code === PaymentCode.CreditFile;
  /** Without what an earlier try has already given back. */
  const givenIn = (code: Payment['code']) => sumLeft(given, code);
  const [points, credits] = [pointsInDollars(appliedPoints), appliedFlightCredits];
  // An open balance can be paid with more of each.
  const isAsShown = (paid: number, shown: number) => (balanceDue > 0 ? paid <= shown : paid === shown);
  const areAmountsAsShown =
    isAsShown(sumOfPayments(kept.filter((payment) => !fromAccount(payment))), subtractAmounts(dollars, points, credits)) &&
    isAsShown(givenIn(PaymentCode.PointsAsMoney), points) &&
    isAsShown(givenIn(PaymentCode.CreditFile), credits);
  const wallet = cardInWallet();
  if (!isTooMuch && areAmountsAsShown && kept.every((payment) => fromAccount(payment) || isPaidWith(payment, means, wallet))) return;

  const used = new Set(kept.map((payment) => nameOf(payment, givenIn(payment.code), wallet)));
  const names = new Intl.ListFormat('en-US').format(used);
  const alone = !kept.some(fromAccount) && (appliedPoints || appliedFlightCredits) ? ', without points or flight credits' : '';
  throw new PaymentStop(
    'otherMeans',
    `Nothing was charged. Your earlier try is still on this booking with ${names}, and we can't ${isTooMuch ? 'lower' : 'exchange'} that. ` +
      // The provider's card is good for one try, so the traveller can't choose the plan again.
      `Please ${isTooMuch || used.has(MONTHLY_PLAN) ? '' : `choose ${names} again${alone}, or `}${anew}.`,
  );
}
