/*
 * Runs the browser plugin against a fake library whose script never really loads: each test fires
 * the script's events itself, or puts the global in place and lets the clock run. Script elements
 * are removed after each test, because the plugin would otherwise find and reuse them.
 */
import { GooglePayPluginWeb } from './google-pay-plugin-web';
import { buildIsReadyToPayRequest } from './google-pay-request';

const address = 'https://google.example/pay.js';
const created = vi.fn();
class PaymentsClient {
  constructor(options: unknown) {
    created(options);
  }
}
const scripts = () => [...document.querySelectorAll<HTMLScriptElement>(`script[src="${address}"]`)];
const arrive = () => vi.stubGlobal('google', { payments: { api: { PaymentsClient } } });

afterEach(() => {
  vi.useRealTimers();
  scripts().forEach((script) => script.remove());
  created.mockClear();
});

it('loads the library once for all callers, and creates a client for each environment', async () => {
  const plugin = new GooglePayPluginWeb(address);
  // Both calls are made before the script loads, so they must share one script element and one
  // client.
  const asked = [plugin.initialize({ environment: 'TEST' }), plugin.initialize({ environment: 'TEST' })];
  const [script, ...more] = scripts();
  expect(more).toEqual([]);
  arrive();
  script!.dispatchEvent(new Event('load'));
  await Promise.all(asked);
  // Another environment needs a new client, but the library is already there, so no script is
  // added.
  await plugin.initialize({ environment: 'PRODUCTION' });
  expect(created.mock.calls).toEqual([[{ environment: 'TEST' }], [{ environment: 'PRODUCTION' }]]);
  expect(scripts()).toHaveLength(1);
});

it('waits for a script that was added elsewhere, even if that fires no event', async () => {
  vi.useFakeTimers();
  document.head.append(Object.assign(document.createElement('script'), { src: address }));
  const ready = new GooglePayPluginWeb(address).initialize({ environment: 'TEST' });
  await vi.advanceTimersByTimeAsync(1000);
  arrive();
  // No library was found in the first 1000 ms. One more interval of 50 ms is enough for the next
  // poll to see it.
  await vi.advanceTimersByTimeAsync(50);
  await ready;
  expect(scripts()).toHaveLength(1);
});

it('is not ready if the library can’t be loaded, and fails again at once', async () => {
  const plugin = new GooglePayPluginWeb(address);
  const answer = plugin.isReadyToPay(buildIsReadyToPayRequest());
  scripts()[0]!.dispatchEvent(new Event('error'));
  expect(await answer).toEqual({ readyToPay: false });
  // The plugin keeps its rejected client promise for the same environment, so this fails without
  // waiting for a script.
  await expect(plugin.initialize({ environment: 'TEST' })).rejects.toThrow('Failed to load Google Pay JS.');
});
