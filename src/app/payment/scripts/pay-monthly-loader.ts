/** The provider's command function. Calls made before its script has loaded wait in `q`. */
interface CommandLine {
  (...command: unknown[]): void;
  q?: unknown[][];
  l?: number;
}

type ProviderWindow = Window & { up?: CommandLine; upReady?: () => void };

/** The part of a host name that all of its subdomains share, with the port: "airline.com" for "www.airline.com". */
export const domainOf = (host: string) => /[^.]+\.[a-z]{2,3}(?::\d+)?$/i.exec(host)?.[0];

/**
 * Prepares the page for the pay-monthly provider, and returns the element that loads its script. The window fires "upReady" `pauseMillis`
 * after the provider is ready.
 */
export function payMonthlyLoader(script: string, accountId: string, pauseMillis: number): HTMLScriptElement {
  const page = window as ProviderWindow;
  const queue: unknown[][] = [];
  page.up ??= Object.assign((...command: unknown[]) => void queue.push(command), { q: queue });
  page.up.l = Date.now();
  page.up('create', accountId, domainOf(location.host));
  page.upReady = () => void setTimeout(() => window.dispatchEvent(new Event('upReady')), pauseMillis);
  const src = `${script}?id=${encodeURIComponent(accountId)}`;
  const element = Object.assign(document.createElement('script'), { type: 'text/javascript', async: true, src });
  element.dataset['categories'] = 'essential';
  return element;
}
