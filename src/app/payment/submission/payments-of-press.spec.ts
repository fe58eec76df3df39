/*
 * Checks which payments a press on Pay still makes when an earlier press has paid a part. Each
 * case gives the booking its payments so far and its open balances, then compares the codes and
 * amounts of the new payments, in order. Payments and balances must add up to what the page said,
 * as 5.6 paid and 40 open make 45.6; otherwise the result is undefined, which doesn't pass for an
 * empty list.
 */
import { aBooking } from '../../../testing/bookings';
import { aCard } from '../../../testing/hotels';
import type { Payment } from '../../core/model/booking/booking';
import type { Press } from './payments-of-press';
import { paymentsOfPress } from './payments-of-press';

/**
 * The key follows from the code alone, so two payments with the same code in one booking would
 * share it.
 */
const paid = (code: string, amount: number): Payment => ({ paymentKey: `${code} of a refused commit`, code, amounts: { amount } });

/** The traveller pays an award flight, and the taxes and a bag by card. */
const press: Press = {
  isOnBoard: false,
  means: { by: 'card', info: aCard(), save: false },
  said: { dollars: 45.6, points: 5100 },
  isNewBooking: true,
  recordLocator: undefined,
  original: null,
  isPaidLater: false,
  appliedPoints: 0,
  appliedFlightCredits: 0,
  currentUser: null,
};

it.each<[string, Payment[], { balanceDue: number; pointsBalanceDue: number }, [string, number][]]>([
  [
    'everything at the first press',
    [],
    { balanceDue: 45.6, pointsBalanceDue: 5100 },
    [
      ['LP', 5100],
      ['VI', 45.6],
    ],
  ],
  ['only the dollars that are still open', [paid('LP', 5100), paid('VI', 5.6)], { balanceDue: 40, pointsBalanceDue: 0 }, [['VI', 40]]],
  ['only the points that are still open', [paid('LP', 3800), paid('VI', 45.6)], { balanceDue: 0, pointsBalanceDue: 1300 }, [['LP', 1300]]],
  ['nothing if an earlier press has covered all', [paid('LP', 5100), paid('VI', 45.6)], { balanceDue: 0, pointsBalanceDue: 0 }, []],
])('pays %s', (_, payments, breakdown, sent) => {
  const made = paymentsOfPress(press, aBooking({ recordLocator: null, payments, breakdown }));
  expect(made?.map(({ paymentMethodCode, amount }) => [paymentMethodCode, amount])).toEqual(sent);
});

it('uses flight credits again that an earlier try has given back, instead of charging the card for them', () => {
  const [credits, card] = [paid('CF', 50), paid('VI', 43)];
  const returned = { ...paid('CS', -6.1), details: { parentPaymentId: credits.paymentKey } };
  const booking = aBooking({ recordLocator: null, payments: [credits, card, returned], breakdown: { balanceDue: 20 } });
  // The 106.9 is 50 + 43 - 6.1 already paid plus 20 open. Of the 50 in credits 43.9 still count as
  // given, so 6.1 is applied again and the card pays 20 - 6.1 = 13.9.
  const made = paymentsOfPress({ ...press, said: { dollars: 106.9, points: 0 }, appliedFlightCredits: 50 }, booking);
  expect(made?.map(({ paymentMethodCode, amount }) => [paymentMethodCode, amount])).toEqual([
    ['CF', 6.1],
    ['VI', 13.9],
  ]);
});
