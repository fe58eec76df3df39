import { readFileSync } from 'node:fs';
import type { Service } from '../kernel/call';
import { Page } from '../kernel/call';

const read = (name: string) => readFileSync(new URL(`../partners/${name}.js`, import.meta.url), 'utf8');

/** Joins files into one plain script, as the partner would serve it. It leaves only the intended globals on the page. */
const script =
  (...names: string[]) =>
  () => {
    const text = names.map((name) => read(name).replace(/^import .*\n|^export /gm, '')).join('\n');
    return new Page(`(() => {\n${text}\n})();`, 'text/javascript');
  };

/**
 * The airline's payment partners: both wallets, the pay-monthly provider and the fraud screening. The tester chooses how their sheets end.
 */
export const paymentPartners: Service = {
  path: 'partners',
  rest: {
    'GET apple-pay/sdk.js': script('sheet', 'apple-pay'),
    'GET google-pay/pay.js': script('sheet', 'google-pay'),
    'GET pay-monthly/widget.js': script('sheet', 'pay-monthly'),
    'GET screening/collector.js': script('screening'),
    // The app reports the outcome of a payment to the provider.
    'POST pay-monthly/confirm': () => ({}),
    'POST pay-monthly/error': () => ({}),
  },
};
