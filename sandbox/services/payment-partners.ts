import { readFileSync } from 'node:fs';
import type { Service } from '../kernel/call';
import { Page } from '../kernel/call';

const read = (name: string) => readFileSync(new URL(`../partners/${name}.js`, import.meta.url), 'utf8');

/** A script as its house serves it: one plain file that leaves nothing behind on the page but what it means to. */
const script =
  (...names: string[]) =>
  () => {
    const text = names.map((name) => read(name).replace(/^import .*\n|^export /gm, '')).join('\n');
    return new Page(`(() => {\n${text}\n})();`, 'text/javascript');
  };

/** Those who take payments with the airline: both wallets, the pay-monthly provider and the fraud screening. Their sheets end as one likes. */
export const paymentPartners: Service = {
  path: 'partners',
  rest: {
    'GET apple-pay/sdk.js': script('sheet', 'apple-pay'),
    'GET google-pay/pay.js': script('sheet', 'google-pay'),
    'GET pay-monthly/widget.js': script('sheet', 'pay-monthly'),
    'GET screening/collector.js': script('screening'),
    // What the provider learns of its payment.
    'POST pay-monthly/confirm': () => ({}),
    'POST pay-monthly/error': () => ({}),
  },
};
