// Pays, changes flights, checks in, cancels or buys wifi a hundred times under all kinds of trouble, and lists each walk whose last screen
// contradicts the airline's records.
//   node tools/trouble-walk/main.js --kind pay|change|check-in|cancel|wifi [--walks 100] [--from 1] [--workers 3] [--no-build]
//   node tools/trouble-walk/main.js --no-trouble [--kind …] [--no-build]
// makes one walk of each kind, or of the given one, on which nothing goes wrong. If it doesn't arrive, a page has probably changed, and its
// steps here must follow.
import { spawn } from 'node:child_process';
import { parseArgs } from 'node:util';
import { build } from '../build.js';
import { installChromium } from '../chromium.js';
import { installPackages } from '../install.js';
import { addressOf } from '../servers.js';
import { setPagesAhead } from '../test-date.js';
import { logIn } from './habits.js';
import { kinds } from './kinds.js';
import { describePlan, planOf, planWithoutTrouble } from './plan.js';
import { findTraces } from './traces.js';
import { OUTSIDE } from './waits.js';
import { walk } from './walk.js';

const { values } = parseArgs({
  options: {
    kind: { type: 'string' },
    'no-trouble': { type: 'boolean' },
    walks: { type: 'string', default: '100' },
    from: { type: 'string', default: '1' },
    workers: { type: 'string', default: '3' },
    'no-build': { type: 'boolean' },
  },
});

/** Signs a member in, and returns the storage of that browser. */
async function signIn(browser, address, member) {
  const context = await browser.newContext();
  const page = await context.newPage();
  await page.goto(`${address}/tabs/profile`);
  await logIn(page, member);
  await page.getByRole('heading', { name: 'Account' }).waitFor();
  const state = await context.storageState();
  await context.close();
  return state;
}

const { kind: chosen, 'no-trouble': isCalm } = values;
if (chosen && !kinds[chosen]) throw new Error(`--kind is one of ${Object.keys(kinds).join(', ')}`);

function planWalks(kind = kinds.pay) {
  const seeds = Array.from({ length: Number(values.walks) }, (_, i) => Number(values.from) + i);
  return seeds.map((seed) => ({ name: seed, kind, seed, plan: planOf(kind, seed) }));
}

const planCalmWalks = (names) => names.map((name, i) => ({ name, kind: kinds[name], seed: i + 1, plan: planWithoutTrouble(kinds[name]) }));

const walks = isCalm ? planCalmWalks(chosen ? [chosen] : Object.keys(kinds)) : planWalks(kinds[chosen]);
const faulty = [];

/** Each worker starts its own sandbox, so that the trouble of one walk doesn't affect another. */
async function work(browser) {
  const server = spawn(process.execPath, ['--import', 'tsx', 'sandbox/main.ts', 'dist/app/browser'], {
    // A port that is set in the shell would be the same for all workers.
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
  try {
    const address = await addressOf(server);
    const logins = { nobody: undefined };
    const loginOf = async (member) => (member in logins ? logins[member] : (logins[member] = await signIn(browser, address, member)));
    for (let next = walks.shift(); next; next = walks.shift()) {
      const { kind, seed, plan } = next;
      const result = await walk(browser, address, loginOf, kind, seed, plan).catch((error) => notBegun(plan, error));
      // Somebody has stopped the sandbox, which says nothing about the app.
      if (server.signalCode) return await again(browser, next, server.signalCode);
      tell(next, result);
      // A renewed login ends the stored one.
      if (result.calls.some(({ operation }) => operation === 'oauth/token')) delete logins[result.plan.member];
    }
  } finally {
    server.kill();
  }
}

/** The login has failed, or the airline has no such trip. */
const notBegun = (plan, error) => ({ plan, screen: 'not begun', faults: [String(error)], traces: {}, calls: [] });

function again(browser, next, signal) {
  console.log(`  ${next.name} is walked again: its airline got ${signal}`);
  walks.unshift(next);
  return work(browser);
}

function tell({ name, kind }, { screen, presses, plan, path = [], lostAt, told = [], ...result }) {
  const faults = [...result.faults, ...findTraces(result.traces, result.calls)];
  if (isCalm && screen !== kind.done) faults.unshift(`ended on "${screen}" and not on "${kind.done}", although there was no trouble`);
  const sign = faults.length ? '✗' : screen === OUTSIDE ? '–' : '✓';
  console.log(`${sign} ${name}: ${screen}${presses ? ` after ${presses}` : ''} (${describePlan(plan)})`);
  for (const words of told) console.log(`    "${words}"`);
  for (const fault of faults) console.log(`    ${fault}`);
  if (!faults.length) return;
  if (path.length) console.log(`    by way of ${path.join(', ')}`);
  if (lostAt) console.log(`    found nothing to press at ${lostAt}`);
  faulty.push(name);
}

await installPackages();
if (!values['no-build'] && (await build())) process.exit(1);
// Only now, because a fresh clone doesn't have this package before.
const { chromium } = await import('@playwright/test');
const browser = setPagesAhead(await chromium.launch({ executablePath: await installChromium() }));
await Promise.all(Array.from({ length: Number(values.workers) }, () => work(browser)));
await browser.close();
console.log(faulty.length ? `\nAt fault: ${faulty.join(', ')}` : '\nEvery last screen agrees with the airline.');
process.exit(faulty.length ? 1 : 0);
