import { defineConfig } from '@playwright/test';
import { findChromium } from './tools/chromium.js';

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'test-results',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  workers: 4,
  // A busy machine is slow, not wrong.
  timeout: 90_000,
  expect: { timeout: 20_000 },
  reporter: [['list']],
  use: {
    launchOptions: { executablePath: findChromium() },
    screenshot: 'only-on-failure',
    trace: 'retain-on-failure',
  },
  projects: [
    { name: 'phone', use: { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true } },
    // A road is walked on a phone; one tagged "@desk" on a wide screen too.
    { name: 'desk', use: { viewport: { width: 1280, height: 900 } }, grep: /@desk/ },
  ],
});
