import { Page } from '../kernel/call';

/** Redirects the browser to the address that it came from, with the outcome. */
export function sendBack(address = '', outcome: Record<string, string | undefined> = {}, headers?: Record<string, string>): Page {
  const said = Object.entries(outcome).map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`);
  return new Page([address, said.join('&')].filter(Boolean).join(address.includes('?') ? '&' : '?'), '', true, headers);
}
