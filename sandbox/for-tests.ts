import { spawn } from 'node:child_process';
import { once } from 'node:events';
import type { TestProject } from 'vitest/node';

/** Starts the airline's services for a run of unit tests, and stops them at the end. */
export default async function setup(project: TestProject) {
  // Vitest also asks on behalf of its root, which has no tests of its own when Angular runs them.
  if (!project.vitest.projects.includes(project)) return;
  // In a separate process, because Vitest's own is busy serving scripts to its workers.
  const sandbox = spawn(process.execPath, ['--import', 'tsx', 'sandbox/main.ts'], {
    // A port that is set in the shell would be the same for all runs.
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
  });
  const failure = once(sandbox, 'exit').then(() => Promise.reject(new Error('The sandbox ended before it could serve the tests.')));
  const [address] = (await Promise.race([once(sandbox, 'message'), failure])) as [string];
  process.env['SANDBOX'] = address;
  return () => sandbox.kill();
}
