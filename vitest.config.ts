import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // Starts the airline's services once for all files, because unit tests call them over real HTTP.
    globalSetup: ['sandbox/for-tests.ts'],
    // Lint and the build run at the same time, and a busy machine is slow, not wrong.
    testTimeout: 30_000,
  },
});
