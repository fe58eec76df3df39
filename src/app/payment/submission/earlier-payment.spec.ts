import { aBooking } from '../../../testing/bookings';
import { aCard } from '../../../testing/hotels';
import type { Payment } from '../../core/model/booking/booking';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { refuseOtherMeans } from './earlier-payment';
import type { Press } from './payments-of-press';

const paid = (code: string, amount: number, parentPaymentId?: string): Payment => ({
  paymentKey: `${code} ${amount}`,
  code,
  amounts: { amount },
  details: { accountNumber: 'XXXX1111', parentPaymentId },
});
const [card, points] = [paid('VI', 300), paid(PaymentCode.FarePoints, 20_000)];
const [cardRefund, pointsRefund] = [paid('VI', -40, 'VI 300'), paid(PaymentCode.FarePoints, -4000, `${PaymentCode.FarePoints} 20000`)];

it.each([
  ['stops', 'a card that would pay without the refund for a bag', [cardRefund], { balanceDue: 185 }, true],
  ['stops', 'a card although the refund is worth more than what was chosen since', [cardRefund], { balanceDue: 25 }, true],
  ['stops', 'points that would pay without the refund for a flight', [pointsRefund], { balanceDue: 0, pointsBalanceDue: 9000 }, true],
  ['accepts', 'points while only dollars are refunded', [cardRefund], { balanceDue: 0, pointsBalanceDue: 9000 }, false],
  ['accepts', 'the same refund once more', [cardRefund], { balanceDue: 0 }, false],
])('%s %s', (_, __, refunds, breakdown, isStopped) => {
  const original = aBooking({ recordLocator: 'ABCDEF', payments: [card, points] });
  const booking = { ...original, payments: [card, points, ...refunds], breakdown };
  const means = { by: 'card', info: aCard(), save: false } as const;
  const press = { means, original, recordLocator: 'ABCDEF', appliedPoints: 0, appliedFlightCredits: 0 } as Press;
  const pay = () => refuseOtherMeans(press, booking);
  if (isStopped) expect(pay).toThrow('earlierRefund');
  else expect(pay).not.toThrow();
});
