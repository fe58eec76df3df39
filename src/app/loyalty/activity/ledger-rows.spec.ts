import { ledgerRows } from './ledger-rows';

const transaction = (transactionType: string, referenceNumber: string | null) => ({
  transactionType,
  referenceNumber,
  createdUTC: '2026-01-05T12:00:00Z',
  bankedPointsTotal: 100,
  creditSummary: [],
});

it('recognises trips among the references, and gives each accrual the next offer', () => {
  const rows = ledgerRows([
    transaction('Accrual', 'AB12CD'),
    transaction('Redemption', null),
    transaction('Accrual', 'PROMO-17'),
    transaction('Accrual', null),
    transaction('Accrual', null),
  ]);
  expect(rows.map(({ description, confirmationNumber, offer }) => [description, confirmationNumber, offer?.link])).toEqual([
    ['Accrual', 'AB12CD', 'Apply Now'],
    ['Redemption', undefined, undefined],
    ['Accrual: PROMO-17', undefined, 'Learn More'],
    ['Accrual', undefined, 'Apply Now'],
    ['Accrual', undefined, 'Apply Now'],
  ]);
});
