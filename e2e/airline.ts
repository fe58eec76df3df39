import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { expect, test as base } from '@playwright/test';
import { setPagesAhead } from '../tools/test-date.js';

export { expect } from '@playwright/test';

/** Each worker gets its own airline, which starts afresh for every test: members, trips, flags, clock and recorded calls. */
export const test = base.extend<object, { airline: string }>({
  airline: [
    async ({}, use) => {
      const server = spawn(process.execPath, ['--import', 'tsx', 'sandbox/main.ts', 'dist/app/browser'], {
        // A port that is set in the shell would be the same for all workers.
        env: { ...process.env, PORT: '0' },
        stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
      });
      const [address] = (await once(server, 'message')) as [string];
      await use(address);
      server.kill();
    },
    { scope: 'worker' },
  ],
  // A test may also open a second traveller's browser by itself.
  browser: [({ browser }, use) => use(setPagesAhead(browser)), { scope: 'worker' }],
  baseURL: async ({ airline }, use) => {
    await fetch(`${airline}/sandbox/restart`, { method: 'POST' });
    await use(airline);
  },
  // Anything that the browser refuses here would also be refused at the airline's own host. The browser also reports the event handlers in
  // a hostile text, although the app has removed them before they could run.
  context: async ({ context }, use) => {
    const refused: string[] = [];
    context.on('console', (message) => {
      const text = message.text();
      if (text.includes('Content Security Policy') && !text.startsWith('Executing inline event handler')) refused.push(text);
    });
    await use(context);
    expect(refused, 'refused by the headers that tools/headers.js describes').toEqual([]);
  },
});
