import type { Service } from '../kernel/call';
import { Page } from '../kernel/call';
import { notePage } from './page-frame';

/** The bank that issues the Tavro Easy card. Its offer comes through the gateway, but its pages are its own. */
export const cardOffering: Service = {
  path: 'gateway/barclays-offering',
  operations: {
    offering: {
      offering: (_, { address }) => ({
        applyNowUrl: `${address}/card/credit-card/apply`,
        cashValue: 100,
        pointValue: 50_000,
        termsAndConditionsUrl: `${address}/card/credit-card/terms`,
        inflightApplyUrl: `${address}/card/credit-card/apply?from=inflight`,
        alternateApplyUrl: `${address}/card/credit-card/apply?from=app`,
        errorCode: null,
        errorMessage: null,
      }),
    },
  },
};

export const cardIssuer: Service = {
  path: 'card',
  rest: {
    'GET credit-card/apply': () => new Page(notePage('Tavro Easy card', 'The bank’s own page', 'Here the bank would take an application.')),
    'GET credit-card/terms': () => new Page(notePage('Terms', 'The bank’s own page', 'Here the bank would tell its terms.')),
  },
};
