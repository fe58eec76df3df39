/*
 * Checks which ledger transactions are kept, and that a damaged credit text or a missing ledger
 * doesn't make the parser throw.
 */
import { parseLedgerTransactions } from './parse-ledger-transactions';

/**
 * Has no creditSummary, which the parser must turn into an empty list.
 */
const accrual = (bankedPointsTotal: number, referenceNumber: string | null) => ({
  transactionType: 'Accrual',
  bankedPointsTotal,
  referenceNumber,
});

it.each([
  ['a trip that earned nothing', accrual(0, 'AB12CD'), true],
  ['an accrual of 0 for something else', accrual(0, 'ab12cd'), false],
  ['an accrual of 0 for a text that is too short', accrual(0, 'AB12C'), false],
  ['an accrual of 0 without a reference', accrual(0, null), false],
  ['points from a promotion', accrual(250, 'PROMO-17'), true],
  ['a redemption without points', { ...accrual(0, null), transactionType: 'Redemption' }, true],
])('shows only transactions that matter: %s', (_, transaction, isShown) => {
  expect(parseLedgerTransactions({ ledger: { transactions: [transaction] } })).toHaveLength(isShown ? 1 : 0);
});

it('reads the credits of a transaction, and keeps the ledger when one of them is damaged', () => {
  // With "=>" replaced by ":", the first text is valid JSON with the amount 250. The second ends
  // after its colon, can't be parsed and becomes an empty object in the same position.
  const transactions = [{ ...accrual(250, null), creditSummary: ['{"type"=>"POINTS", "amount"=>250}', '{"broken"=>'] }, accrual(1, null)];
  const parsed = parseLedgerTransactions({ ledger: { transactions } });
  expect(parsed.map(({ creditSummary }) => creditSummary)).toEqual([[{ type: 'POINTS', amount: 250 }, {}], []]);
  expect(parseLedgerTransactions({ ledger: null })).toEqual([]);
});
