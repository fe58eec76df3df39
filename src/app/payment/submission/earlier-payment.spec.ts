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

describe('after $50.00 in flight credits and $43.00 on a card', () => {
  const credits = paid(PaymentCode.CreditFile, 50);
  const returned = paid(PaymentCode.CreditShell, -6.1, credits.paymentKey!);
  const given = [credits, paid('VI', 43)];

  it.each<[string, { balanceDue: number; payments?: Payment[]; said: [points: number, credits: number] }, string?]>([
    ['takes the same again', { balanceDue: 0, said: [0, 50] }],
    ['takes more from the card for a bag', { balanceDue: 20, said: [0, 50] }],
    ['takes nothing if the trip costs less, even if the page shows fewer credits', { balanceDue: -6.1, said: [0, 43.9] }, "can't lower"],
    ['lets the card pay no less than the page shows', { balanceDue: -6.1, said: [0, 0] }, "can't lower"],
    ['lets the card pay no more than the page shows', { balanceDue: -6.1, said: [0, 50] }, "can't lower"],
    ['takes no credits in place of points', { balanceDue: -6.1, said: [4390, 0] }, "can't lower"],
    [
      'lets the card pay no more than shown if credits are to pay for more than the bag',
      { balanceDue: 20, said: [0, 80] },
      'choose $50.00 in',
    ],
    ['takes the rest of the credits after a part was given back', { balanceDue: 0, payments: [...given, returned], said: [0, 43.9] }],
    ['takes no credits that were given back', { balanceDue: 0, payments: [...given, returned], said: [0, 50] }, 'choose $43.90 in'],
  ])('%s', (_, { balanceDue, payments = given, said: [appliedPoints, appliedFlightCredits] }, words) => {
    const booking = aBooking({ payments, breakdown: { balanceDue } });
    const means = { by: 'card', info: { ...aCard(), accountNumber: '1111' }, save: false } as const;
    const press = { means, original: null, appliedPoints, appliedFlightCredits } as Press;
    const pay = () => refuseOtherMeans(press, booking);
    if (words) expect(pay).toThrow(expect.objectContaining({ words: expect.stringContaining(words) as string }));
    else expect(pay).not.toThrow();
  });
});
