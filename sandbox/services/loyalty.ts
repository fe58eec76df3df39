import type { Service, Wire } from '../kernel/call';
import { clock } from '../world/clock';
import type { Transaction } from '../world/member/points';
import { levels } from '../world/levels';
import { memberOf } from './member-of';
import { done } from './session-booking';

/** The loyalty service: a member's points, where they came from, and what a trip will bring. */
export const loyalty: Service = {
  path: 'gateway/loyalty',
  operations: {
    redeemable: { redeemable: (_, call) => ({ ...done, points: memberOf(call).points.balance }) },
    activeSubprograms: { activeSubprograms: (_, call) => ({ ...done, subprograms: memberOf(call).isCardHolder ? ['VQX'] : [] }) },
    ledger: {
      ledger: ({ startDate, endDate }, call) => {
        const [from, to] = [new Date(startDate ?? 0), endDate ? new Date(endDate) : clock.date()];
        const inTime = ({ created }: Transaction) => new Date(created) >= from && new Date(created) <= to;
        return { ...done, transactions: memberOf(call).points.ledger.filter(inTime).map(wireTransaction) };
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
        const { boost } = levels[memberOf(call).standing.level]!;
        return { ...done, pointEstimate: Math.round(basePoints(inputAccrualEstimate) * (1 + boost)) };
      },
    },
  },
};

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

/** Points for each dollar, by the bare fare and the bundles. */
const perDollar: Record<string, number> = { NO: 1, EZU: 2, BZU: 5, AZU: 5 };
const PER_DOLLAR_OF_EXTRAS = 5;

/** The fees beside a fare are the bundle and the extras, each with its taxes, which earn nothing. */
function basePoints({ basePrice, fareType, serviceBundleCode, feeList = [] }: Wire): number {
  const bundle = serviceBundleCode ?? feeList.find(({ code }: Wire) => code in perDollar)?.code;
  const rate = perDollar[fareType === 'NO' ? 'NO' : bundle] ?? 2;
  const earning = feeList.filter(({ type }: Wire) => type === 'ServiceCharge');
  return earning.reduce((sum: number, { code, cost }: Wire) => sum + cost * (perDollar[code] ?? PER_DOLLAR_OF_EXTRAS), basePrice * rate);
}
