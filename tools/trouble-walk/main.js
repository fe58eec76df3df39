// Pays, changes flights, checks in or cancels a hundred times under all kinds of trouble, and lists each walk whose last screen contradicts
// the airline's records.
//   node tools/trouble-walk/main.js --kind pay|change|check-in|cancel [--walks 100] [--from 1] [--workers 3] [--no-build]
import { spawn } from 'node:child_process';
import { parseArgs } from 'node:util';
import { chromium } from '@playwright/test';
import { build } from '../build.js';
import { findChromium } from '../chromium.js';
import { addressOf } from '../servers.js';
import { kinds } from './kinds.js';
import { describePlan } from './plan.js';
import { findTraces } from './traces.js';
import { callsOf } from './trip.js';
import { walk } from './walk.js';

const { values } = parseArgs({
  options: {
    kind: { type: 'string', default: 'pay' },
    walks: { type: 'string', default: '100' },
    from: { type: 'string', default: '1' },
    workers: { type: 'string', default: '3' },
    'no-build': { type: 'boolean' },
  },
});

/** Signs a member in once. Each walk then begins with the storage of that browser. */
async function signIn(browser, address, member) {
  const context = await browser.newContext();
  const page = await context.newPage();
  await page.goto(`${address}/tabs/profile`);
  await page.getByLabel('Email Address').fill(`${member}@tavro.example`);
  await page.getByLabel('Password').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('heading', { name: 'Account' }).waitFor();
  const state = await context.storageState();
  await context.close();
  return state;
}

const signAllIn = async (browser, address) => ({
  noah: await signIn(browser, address, 'noah'),
  maya: await signIn(browser, address, 'maya'),
});

const kind = kinds[values.kind];
if (!kind) throw new Error(`--kind is one of ${Object.keys(kinds).join(', ')}`);

const seeds = Array.from({ length: Number(values.walks) }, (_, i) => Number(values.from) + i);
const faulty = [];

/** Each worker starts its own sandbox, so that the trouble of one walk doesn't affect another. */
async function work(browser) {
  const server = spawn(process.execPath, ['--import', 'tsx', 'sandbox/main.ts', 'dist/app/browser'], {
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
  try {
    const address = await addressOf(server);
    let signIns = await signAllIn(browser, address);
    for (let seed = seeds.shift(); seed !== undefined; seed = seeds.shift()) {
      const result = await walk(browser, address, signIns, kind, seed).catch((error) => ({ seed, faults: [String(error)], traces: {} }));
      // Somebody has stopped the sandbox, which says nothing about the app.
      if (server.signalCode) return await again(browser, seed, server.signalCode);
      const calls = await callsOf(address);
      tell(result, calls);
      // A renewed login ends the stored one.
      if (calls.some(({ operation }) => operation === 'oauth/token')) signIns = await signAllIn(browser, address);
    }
  } finally {
    server.kill();
  }
}

function again(browser, seed, signal) {
  console.log(`  ${seed} is walked again: its airline got ${signal}`);
  seeds.unshift(seed);
  return work(browser);
}

function tell(result, calls) {
  const { seed, screen, presses, plan, path = [] } = result;
  const faults = [...result.faults, ...findTraces(result.traces, calls)];
  console.log(`${faults.length ? '✗' : '✓'} ${seed}: ${screen} after ${presses} (${plan ? describePlan(plan) : 'not walked'})`);
  for (const words of result.told ?? []) console.log(`    "${words}"`);
  for (const fault of faults) console.log(`    ${fault}`);
  if (!faults.length) return;
  if (path.length) console.log(`    by way of ${path.join(', ')}`);
  faulty.push(seed);
}

if (!values['no-build'] && (await build())) process.exit(1);
const browser = await chromium.launch({ executablePath: findChromium() });
await Promise.all(Array.from({ length: Number(values.workers) }, () => work(browser)));
await browser.close();
console.log(faulty.length ? `\nAt fault: ${faulty.join(', ')}` : '\nEvery last screen agrees with the airline.');
process.exit(faulty.length ? 1 : 0);
