import type { LedgerTransaction } from '../../core/account/parse-ledger-transactions';

interface CardOffer {
  text: string;
  link: string;
}

export interface LedgerRow {
  utcDate?: string | null;
  /** The confirmation number of the trip that earned the points. */
  confirmationNumber?: string;
  description: string;
  points: number;
  /** An offer for earning more points, for example with the airline's card. */
  offer?: CardOffer;
}

const RECORD_LOCATOR = /^[A-Z0-9]{6}$/;

const offers: readonly CardOffer[] = [
  { link: 'Apply Now', text: 'Earn even more TavroPoints with the Tavro Easy® Visa® card.' },
  { link: 'Learn More', text: 'How to earn more TavroPoints.' },
  { link: 'Apply Now', text: 'Earn double TavroPoints with the Tavro Easy® Visa® card.' },
];

/** Converts transactions to the rows of the ledger. Each accrual gets the next offer. */
export function ledgerRows(transactions: readonly LedgerTransaction[]): LedgerRow[] {
  let accruals = 0;
  return transactions.map(({ createdUTC, referenceNumber, transactionType, bankedPointsTotal }) => {
    const type = transactionType ?? '';
    const isTrip = RECORD_LOCATOR.test(referenceNumber ?? '');
    return {
      utcDate: createdUTC,
      confirmationNumber: isTrip ? referenceNumber! : undefined,
      description: isTrip || !referenceNumber ? type : `${type}: ${referenceNumber}`,
      points: bankedPointsTotal ?? 0,
      offer: type === 'Accrual' ? offers[accruals++ % offers.length] : undefined,
    };
  });
}
