import type { Call, Service } from '../kernel/call';
import { clock } from '../world/clock';
import { creditLandedFlights, pointsFor } from '../world/earned-points';
import type { Transaction } from '../world/member/points';
import { memberOf } from './member-of';
import { done } from './session-booking';

/** The loyalty service: a member's points, where they came from, and how many a trip will earn. */
export const loyalty: Service = {
  path: 'gateway/loyalty',
  operations: {
    redeemable: { redeemable: (_, call) => ({ ...done, points: pointsOf(call).balance }) },
    activeSubprograms: { activeSubprograms: (_, call) => ({ ...done, subprograms: memberOf(call).isCardHolder ? ['VQX'] : [] }) },
    ledger: {
      ledger: ({ startDate, endDate }, call) => {
        const [from, to] = [new Date(startDate ?? 0), endDate ? new Date(endDate) : clock.date()];
        const inTime = ({ created }: Transaction) => new Date(created) >= from && new Date(created) <= to;
        return { ...done, transactions: pointsOf(call).ledger.filter(inTime).map(wireTransaction) };
      },
    },
    certificateClaim: {
      certificateClaim: ({ input }, call) => {
        const errorMessage = memberOf(call).points.claim(input.certificateNumber);
        return { voidId: errorMessage ? null : crypto.randomUUID(), errorMessage };
      },
    },
    accrualEstimate: {
      accrualEstimate: ({ inputAccrualEstimate }, call) => {
        const { standing } = memberOf(call);
        return { ...done, pointEstimate: pointsFor(inputAccrualEstimate, standing.level) };
      },
    },
  },
};

function pointsOf(call: Call) {
  const member = memberOf(call);
  creditLandedFlights(member, call.world.bookings);
  return member.points;
}

const wireTransaction = ({ id, type, points, reference, created }: Transaction) => ({
  comments: null,
  agentName: 'SYSTEM',
  reasonCode: type.slice(0, 3).toUpperCase(),
  createdUTC: created,
  transactionID: id,
  transactionType: type,
  bankedPointsTotal: points,
  referenceNumber: reference,
  creditSummary: [`{"creditType"=>"POINTS", "amount"=>${points}}`],
});
