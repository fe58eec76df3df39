import { Page } from '../kernel/call';

/** Leads a person's browser back to whoever sent it here, with what came of it. */
export function sendBack(address = '', outcome: Record<string, string | undefined> = {}): Page {
  const said = Object.entries(outcome).map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`);
  return new Page([address, said.join('&')].filter(Boolean).join(address.includes('?') ? '&' : '?'), '', true);
}
