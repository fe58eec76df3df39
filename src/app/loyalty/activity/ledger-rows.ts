import type { LedgerTransaction } from '../../core/account/parse-ledger-transactions';

interface CardOffer {
  text: string;
  link: string;
}

export interface LedgerRow {
  utcDate?: string | null;
  /** Of the trip that the points came from. */
  confirmationNumber?: string;
  description: string;
  points: number;
  /** What the airline's card would have brought. */
  offer?: CardOffer;
}

const RECORD_LOCATOR = /^[A-Z0-9]{6}$/;

const offers: readonly CardOffer[] = [
  { link: 'Apply Now', text: 'Earn even more TavroPoints with the Tavro Easy® Visa® card.' },
  { link: 'Learn More', text: 'How to earn more TavroPoints.' },
  { link: 'Apply Now', text: 'Earn double TavroPoints with the Tavro Easy® Visa® card.' },
];

/** The transactions as the ledger shows them; accruals take the offers in turn. */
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
