/*
 * Groups a booking's payments into the entries that tell how the trip was paid. Each payment gets
 * a display name and the end of its account number, and payments that agree in both are added up
 * before the labels are written. Insurance and hotel come first, with the prices that the charges
 * use too. An entry holds either points or dollars, and the other amount is 0.
 */
import { accountName, cardBrand, walletName } from '../../core/booking/paid-with';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import type { Booking } from '../../core/model/booking/booking';
import { CardType } from '../../core/model/forms/card-types';
import type { HotelBookingDetails } from '../../core/model/hotels/hotel-record';
import { addAmounts } from '../../core/model/money/amounts';
import { dollarsInPoints } from '../../core/model/money/reward-multipliers';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { hotelPrice, insuranceTotal } from './booking-charges';
import type { ReceiptTransaction } from './receipt-lines';

/** A payment method's code with its name in the reservation system. */
export interface PaymentMethodResource {
  paymentMethodCode: string;
  name: string;
}

export function paymentMethodDisplayName(code: string, methods: readonly PaymentMethodResource[]): string {
  const inResources = methods.find(({ paymentMethodCode }) => paymentMethodCode === code)?.name;
  // Names of accounts and wallets come before those of the resources. The code itself is the last
  // resort, so the name is empty only for an empty code.
  return accountName(code) ?? walletName(code) ?? (code === (CardType.MasterCard as string) ? cardBrand(code) : inResources) ?? code;
}

/** How the trip was paid: one entry for each account or card, without those that were fully refunded. */
export function bookingTransactions(
  booking: Booking,
  hotel: HotelBookingDetails | undefined,
  methods: readonly PaymentMethodResource[],
): ReceiptTransaction[] {
  // A map keeps the order of insertion, so entries appear in the order of their first payments.
  const groups = new Map<string, { name: string; account: string; total: number }>();
  for (const { code, amounts, details } of booking.payments ?? []) {
    const name = paymentMethodDisplayName(code ?? '', methods);
    const account = details?.accountNumber?.slice(-4) ?? '';
    const amount = amounts?.amount ?? 0;
    // The key uses the name, not the code, so two codes for the same points account fall into one
    // group.
    const group = groups.get(`${name} ${account}`) ?? { name, account, total: 0 };
    // Points stored as dollars are converted first, so that the group has one unit: 12.5 dollars
    // and 1,250 points give 2,500.
    group.total = addAmounts(group.total, code === PaymentCode.PointsAsMoney ? dollarsInPoints(amount) : amount);
    groups.set(`${name} ${account}`, group);
  }
  const insurance = insuranceTotal(booking);
  const price = hotelPrice(hotel);
  return [
    ...(insurance > 0 ? [dollarLine('Insurance (check with AIG)', insurance)] : []),
    ...(price ? [dollarLine('Hotel (check with Expedia)', price.inclusive)] : []),
    ...[...groups.values()]
      .filter(({ total }) => total)
      .map(({ name, account, total }) => {
        const label = account ? `${name} ${phraseFor(name, total)} x${account}` : name;
        return name === LOYALTY_REWARD_NAME ? { label, pointAmount: total, amount: 0 } : dollarLine(label, total);
      }),
  ];
}

const dollarLine = (label: string, amount: number): ReceiptTransaction => ({ label, amount, pointAmount: 0 });

/**
 * Totals of zero are filtered out beforehand, so anything not positive is a credit to the account.
 */
function phraseFor(name: string, total: number) {
  if (name !== LOYALTY_REWARD_NAME && name !== accountName(PaymentCode.CreditFile)) return 'ending in';
  return `${total > 0 ? 'from' : 'to'} account`;
}
