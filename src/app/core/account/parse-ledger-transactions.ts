import type { Ledger, WireTransaction } from './loyalty-documents';

/** One line of a member's points ledger. */
export interface LedgerTransaction extends Omit<WireTransaction, 'creditSummary'> {
  creditSummary: object[];
}

const RECORD_LOCATOR = /^[A-Z0-9]{6}$/;

/** An accrual of 0 points is shown only if it belongs to a trip. */
const isWorthTelling = ({ transactionType, bankedPointsTotal, referenceNumber }: WireTransaction) =>
  transactionType !== 'Accrual' || !!bankedPointsTotal || RECORD_LOCATOR.test(referenceNumber ?? '');

/** One unreadable text must not break the whole ledger. */
function parseCredit(text: string): object {
  try {
    return JSON.parse(text.replaceAll('=>', ':')) as object;
  } catch {
    return {};
  }
}

/** The transactions of a ledger as travellers see them. */
export const parseLedgerTransactions = (data: Ledger | null | undefined): LedgerTransaction[] =>
  (data?.ledger?.transactions ?? [])
    .filter(isWorthTelling)
    .map((transaction) => ({ ...transaction, creditSummary: (transaction.creditSummary ?? []).map(parseCredit) }));
