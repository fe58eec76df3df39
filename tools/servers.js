import { spawn } from 'node:child_process';
import { createServer } from 'node:net';

/** Finds a free port. */
export const freePort = () =>
  new Promise((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address();
      server.close(() => resolve(port));
    });
  });

/** Starts child processes that end with this process. npm doesn't tell it when npm itself is stopped, so it checks that twice a second. */
export function family() {
  const parent = process.ppid;
  const children = [];
  const end = (code) => {
    children.forEach((child) => child.kill());
    process.exit(code || process.exitCode);
  };
  process.on('SIGINT', () => end()).on('SIGTERM', () => end());
  return {
    start(args, options) {
      if (!children.length) setInterval(() => process.ppid !== parent && end(), 500).unref();
      const child = spawn(process.execPath, args, options);
      child.on('exit', (code) => end(code ?? 1));
      children.push(child);
      return child;
    },
  };
}

/** Waits for the sandbox's address: its first message that is a string, since Node's watcher sends objects. */
export const addressOf = (sandbox) =>
  new Promise((resolve) => sandbox.on('message', (message) => typeof message === 'string' && resolve(message)));

/** Waits until the server at an address responds. */
export async function answers(address) {
  for (;;) {
    try {
      if ((await fetch(address)).ok) return;
    } catch {
      // The server hasn't started yet.
    }
    await new Promise((resolve) => setTimeout(resolve, 250));
  }
}

/** Prints the address and the demo travellers. */
export async function greet(address, sandbox) {
  const travellers = await (await fetch(`${sandbox}/sandbox/travellers`)).json();
  console.log(`\n  Tavro Airways: ${address}\n\n  Demo travellers (any of them signs in with the password shown):`);
  for (const { email, password, who, trips } of travellers) {
    console.log(`    ${email.padEnd(28)} ${password.padEnd(14)} ${who}`);
    for (const { locator, what } of trips) console.log(`${' '.repeat(48)}trip ${locator}: ${what}`);
  }
  console.log('\n  Ctrl-C ends everything.\n');
}
