import { spawn } from 'node:child_process';
import { createServer } from 'node:net';

/** A port that nothing listens on. */
export const freePort = () =>
  new Promise((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address();
      server.close(() => resolve(port));
    });
  });

/** Children that end with this process, and with the npm that started it, whose end reaches nobody by itself. */
export function family() {
  const parent = process.ppid;
  const children = [];
  const end = (code) => {
    children.forEach((child) => child.kill());
    process.exit(code ?? 0);
  };
  process.on('SIGINT', () => end()).on('SIGTERM', () => end());
  return {
    start(args, options) {
      if (!children.length) setInterval(() => process.ppid !== parent && end(), 500).unref();
      const child = spawn(process.execPath, args, options);
      child.on('exit', end);
      children.push(child);
      return child;
    },
  };
}

/** The sandbox's address, told by its first message that is a text (the watcher sends objects of its own). */
export const addressOf = (sandbox) =>
  new Promise((resolve) => sandbox.on('message', (message) => typeof message === 'string' && resolve(message)));

/** Waits until an address answers. */
export async function answers(address) {
  for (;;) {
    try {
      if ((await fetch(address)).ok) return;
    } catch {
      // not yet
    }
    await new Promise((resolve) => setTimeout(resolve, 250));
  }
}

/** What a person needs to know to try the app. */
export async function greet(address, sandbox) {
  const travellers = await (await fetch(`${sandbox}/sandbox/travellers`)).json();
  console.log(`\n  Tavro Airways: ${address}\n\n  Demo travellers (any of them signs in with the password shown):`);
  for (const { email, password, who, trips } of travellers) {
    console.log(`    ${email.padEnd(28)} ${password.padEnd(14)} ${who}`);
    for (const { locator, what } of trips) console.log(`${' '.repeat(48)}trip ${locator}: ${what}`);
  }
  console.log('\n  Ctrl-C ends everything.\n');
}
