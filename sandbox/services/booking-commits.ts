import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking } from '../world/booking';
import type { Refund } from '../world/payments';
import { creditedMember, payBack, refundsDue } from '../world/payments';
import { dollars } from './flight-forms';
import { bookingOf, changed, done } from './session-booking';
import { sessionOf } from './session-of';

const amountOf = ({ payment, amount }: Refund) => (payment.code === 'LP' ? amount : dollars(amount));

/** Lists where money and points are refunded to. */
export function refundForms(booking: Booking, refunds: Refund[]) {
  const guest = booking.guests.find(({ customerNumber }) => customerNumber);
  const base = (refund: Refund) => ({
    amount: amountOf(refund),
    currencyCode: 'USD',
    loyaltyNumber: guest?.program?.number ?? null,
    parentPaymentKey: refund.payment.key,
  });
  return {
    refunds: refunds
      .filter(({ asCredit }) => !asCredit)
      .map((refund) => ({
        ...base(refund),
        paymentMethodCode: refund.payment.code,
        paymentFields: { ACCTNO: refund.payment.account },
      })),
    customerCredits: refunds
      .filter(({ asCredit }) => asCredit)
      .map((refund) => ({ ...base(refund), customerNumber: creditedMember(booking) })),
  };
}

function addRefunds(_: Wire, call: Call) {
  const booking = bookingOf(call);
  payBack(booking, call.world.bookings.find(booking.locator));
  return changed(booking);
}

function commitBookingV2({ input }: Wire, call: Call) {
  const { bookings } = call.world;
  const session = sessionOf(call);
  const booking = bookingOf(call);
  if (bookings.isOutdated(booking)) throw new Refusal('B36', 'Somebody else has changed the booking.');
  bookings.commit(session, input.redisKey);
  return done;
}

function bookingStatus({ redisKey }: Wire, { world }: Call) {
  const answer = world.bookings.statusOf(redisKey);
  if ('refusal' in answer) throw new Refusal(answer.refusal, 'The status is not known yet.');
  return { ...answer, ...done };
}

/** Completes a sale or a change: refunds, the commit and its status. */
export const bookingCommits: Service = {
  path: 'gateway/booking',
  operations: {
    previewRefunds: {
      previewRefunds: (_, call) => {
        const booking = bookingOf(call);
        return { ...refundForms(booking, refundsDue(booking, call.world.bookings.find(booking.locator))), ...done };
      },
    },
    addRefunds: { addRefunds },
    commitBookingV2: { commitBookingV2 },
    bookingStatus: { bookingStatus },
  },
};
