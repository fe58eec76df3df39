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
    // Filming every test costs much of the processor's time.
    trace: { mode: 'retain-on-failure', screenshots: false },
  },
  projects: [
    // Begins first, because it has the longest test.
    { name: 'desk', use: { viewport: { width: 1280, height: 900 } }, grep: /@desk/ },
    { name: 'phone', use: { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true } },
  ],
});
