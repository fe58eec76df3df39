import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // Unit tests reach the airline's services over real HTTP; the set-up starts them once for all files.
    globalSetup: ['sandbox/for-tests.ts'],
    // Lint, build and tests run side by side, and a busy machine is no fault of the code.
    testTimeout: 30_000,
  },
});
