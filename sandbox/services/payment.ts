import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking, Payment } from '../world/booking';
import type { Member } from '../world/members';
import { newPayment, refusalOf } from '../world/payments';
import { totalsOf } from '../world/totals';
import { bookingOf, changed, done } from './session-booking';
import { sessionOf } from './session-of';

interface AskedPayment {
  paymentMethodCode: string;
  amount: number;
  paymentFields: Record<string, string>;
  storedPaymentKey?: string;
}

/** The account that points or credits are taken from. */
const accountOf = (code: string, member?: Member) => (code === 'LY' ? member?.programNumber : member?.customerNumber);

const masked = (account: string) => account.slice(-4).padStart(account.length, 'X');

const decode = (base64: string) => Buffer.from(base64, 'base64').toString();

/** The card number that the sandbox's wallets write into their tokens. */
const walletAccount = (token = '') => /^sandbox (\d+)$/.exec(decode(/"data":"([^"]+)"/.exec(decode(token))?.[1] ?? ''))?.[1];

/** The record keeps what a bank has declined, and so does that of a trip that is still unpaid. */
function keepDeclined(payment: Payment, booking: Booking, committed?: Booking) {
  for (const record of committed && !committed.payments.length ? [booking, committed] : [booking])
    record.declined = [...(record.declined ?? []), payment];
}

function readPayment(asked: AskedPayment, booking: Booking, member?: Member, committed?: Booking) {
  const { paymentMethodCode: code, amount, paymentFields: fields, storedPaymentKey } = asked;
  const stored = storedPaymentKey && member?.wallet.cards.find(({ key }) => key === storedPaymentKey);
  if (storedPaymentKey && !stored) throw new Refusal('B37', 'There is no such stored card.');
  const account = stored ? stored.number : (walletAccount(fields['DigitalWallet::EncryptedData']) ?? fields['ACCTNO'] ?? '');
  // Requests contain points as they are, and money in dollars. A point that is used as money is worth a cent.
  const units = code === 'LP' ? amount : Math.round(amount * 100);
  const payment = newPayment({ code, amount: units, account: masked(account) });
  const refusal = refusalOf(account, booking);
  if (refusal?.code === 'B37') keepDeclined(payment, booking, committed);
  if (refusal) throw new Refusal(refusal.code, refusal.what);
  if (['LP', 'LY', 'CF'].includes(code) && account !== accountOf(code, member))
    throw new Refusal('B37', 'The account is not the member’s.');
  if (code === 'CF' && amount > (member?.credits.available ?? 0)) throw new Refusal('B37', 'The credit is too small.');
  if (['LP', 'LY'].includes(code) && units > (member?.points.balance ?? 0)) throw new Refusal('B37', 'There are too few points.');
  return payment;
}

function addPayments({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  const { member } = sessionOf(call);
  const { balance, pointsBalance } = totalsOf(booking);
  const committed = call.world.bookings.find(booking.locator);
  const payments = (input.payments as AskedPayment[]).map((each) => readPayment(each, booking, member, committed));
  const sum = (inPoints: boolean) =>
    payments.filter(({ code }) => (code === 'LP') === inPoints).reduce((total, { amount }) => total + amount, 0);
  // A payment that is sent again after a lost answer must not be taken twice.
  const isTooMuch = sum(false) > Math.max(balance, 0) || sum(true) > Math.max(pointsBalance, 0);
  if (isTooMuch) throw new Refusal('P7', 'More than the balance is being paid.');
  booking.payments.push(...payments);
  return changed(booking);
}

/** Takes payments for the session's booking. */
export const payment: Service = {
  path: 'pci/payment',
  operations: {
    addPayments: { addPayments },
    ApplePayMerchantAuthorization: {
      applePayMerchantAuthorization: () => ({
        response: JSON.stringify({ merchantSessionIdentifier: crypto.randomUUID(), domainName: 'localhost', displayName: 'Tavro Airways' }),
        ...done,
      }),
    },
  },
};
