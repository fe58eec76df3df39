import { relative } from 'node:path';
import { defineConfig } from 'vitest/config';
import type { Reporter } from 'vitest/node';
import './tools/test-date.js';

/** Lists the tests that passed only at the second attempt, in the words of the end-to-end tests' report. */
class FlakyTests implements Reporter {
  private readonly names: string[] = [];

  onTestCaseResult: Reporter['onTestCaseResult'] = (test) => {
    if (test.diagnostic()?.flaky) this.names.push(`${test.module.relativeModuleId} › ${test.fullName}`);
  };

  onTestRunEnd() {
    if (this.names.length) console.log(`\n  ${this.names.length} flaky\n${this.names.map((name) => `    ${name}\n`).join('')}`);
  }
}

export default defineConfig({
  plugins: [
    {
      name: 'relative-paths',
      // Angular names each spec with its whole path, which Vitest reads as a pattern. It would find none in a folder like "app (1)".
      configureVitest({ project: { config } }) {
        config.include = config.include.map((path) => relative(config.root, path));
      },
    },
  ],
  test: {
    // Starts the airline's services once for all files, because unit tests call them over real HTTP.
    globalSetup: ['sandbox/for-tests.ts'],
    // Lint and the build run at the same time, and a busy machine is slow, not wrong.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    retry: Number(process.env['RETRIES'] ?? 0),
    reporters: ['default', new FlakyTests()],
  },
});
