import type { Booking, Payment } from '../../core/model/booking/booking';
import { ApplePayCardType, GooglePayCardType } from '../../core/model/forms/card-types';
import { digitsOf } from '../../core/model/forms/field-rule';
import { addAmounts } from '../../core/model/money/amounts';
import { amountsDue, sumOfPayments, unchargedPayments } from '../../core/model/payment/uncharged-payments';
import type { PaymentMeans } from '../purchase/payment-means';
import { pointsInDollars } from '../purchase/reward-limits';
import { PaymentStop } from './failure-words';
import type { Press } from './payments-of-press';

const isOneOf = (codes: object, { code }: Payment) => Object.values(codes).includes(code);
const lastDigits = (account: string | null | undefined) => digitsOf(account).slice(-4);

/** Compares wallet cards by the name that the wallet gave, because the airline may have recorded a different card number. */
function isPaidWith({ code, details }: Payment, means: PaymentMeans, walletCard: string | undefined): boolean {
  if (means.by === 'nothing' || means.by === 'later' || code !== means.info.paymentMethodCode) return false;
  if (means.by === 'card') return lastDigits(details?.accountNumber) === lastDigits(means.info.accountNumber);
  return !walletCard || walletCard === means.info.card;
}

function nameOf(payment: Payment, walletCard: string | undefined): string {
  const amount = payment.amounts?.amount ?? 0;
  if (payment.code === 'LY') return `${Math.round(amount * 100).toLocaleString('en-US')} points`;
  if (payment.code === 'CF') return `$${amount.toFixed(2)} in flight credits`;
  const inWallet = walletCard ? ` (${walletCard})` : '';
  if (isOneOf(ApplePayCardType, payment)) return `Apple Pay${inWallet}`;
  if (isOneOf(GooglePayCardType, payment)) return `Google Pay${inWallet}`;
  return `the card ending in ${lastDigits(payment.details?.accountNumber)}`;
}

/**
 * Stops a traveller who now wants to pay with something else than in an earlier try, and explains how to go on. The payments of a refused
 * commit stay in the session, can't be removed, and are charged by the next commit. `walletCard` is the card that a wallet last paid with.
 */
export function refuseOtherMeans(press: Press, booking: Booking, walletCard?: string): void {
  const { means, original, isNewBooking, appliedPoints, appliedFlightCredits } = press;
  // Nothing is owed, so everything is refunded.
  if (amountsDue(booking, original).dollars <= 0) return;
  const given = unchargedPayments(booking, original);
  const isKept = ({ paymentKey, amounts }: Payment) =>
    addAmounts(amounts?.amount ?? 0, sumOfPayments(given.filter(({ details }) => details?.parentPaymentId === paymentKey))) > 0;
  // Fares priced in points are paid with points, whatever pays the rest.
  const kept = given.filter((payment) => payment.code !== 'LP' && isKept(payment));
  if (!kept.length) return;

  const { balanceDue = 0 } = booking.breakdown ?? {};
  const isAsSaid = (code: string, said: number) => {
    const sum = sumOfPayments(kept.filter((payment) => payment.code === code));
    // An open balance can be paid with more points or credits, and an overpaid amount is refunded.
    return balanceDue < 0 || (balanceDue > 0 ? sum <= said : sum === said);
  };
  const fromAccount = ({ code }: Payment) => code === 'LY' || code === 'CF';
  const areRewardsAsSaid = isAsSaid('LY', pointsInDollars(appliedPoints)) && isAsSaid('CF', appliedFlightCredits);
  if (areRewardsAsSaid && kept.every((payment) => fromAccount(payment) || isPaidWith(payment, means, walletCard))) return;

  const names = new Intl.ListFormat('en-US').format(new Set(kept.map((payment) => nameOf(payment, walletCard))));
  const alone = !kept.some(fromAccount) && (appliedPoints || appliedFlightCredits) ? ', without points or flight credits' : '';
  const anew = isNewBooking ? 'start a new booking' : 'open your trip again from My Trips and start the change anew';
  throw new PaymentStop(
    'otherMeans',
    `Nothing was charged. Your earlier try is still on this booking with ${names}, and we can't exchange that. ` +
      `Please choose ${names} again${alone}, or ${anew}.`,
  );
}
