import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import { findChromium } from './tools/chromium.js';
import './tools/test-date.js';

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'test-results',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  workers: Math.min(8, availableParallelism()),
  // A busy machine is slow, not wrong.
  timeout: 90_000,
  expect: { timeout: 20_000 },
  reporter: [['list']],
  use: {
    launchOptions: { executablePath: findChromium() },
    actionTimeout: 30_000,
    screenshot: 'only-on-failure',
    // Recording every test costs a tenth of the processor's time, and `npm test` tries a failed one again.
    trace: { mode: 'on-first-retry', screenshots: false },
  },
  projects: [
    // Begins first, because it has the longest test.
    { name: 'desk', use: { viewport: { width: 1280, height: 900 } }, grep: /@desk/ },
    { name: 'phone', use: { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true } },
  ],
});
