// Builds the app and serves it, optimised and compressed, at the same address as the airline's services.
import { build } from './build.js';
import { installPackages } from './install.js';
import { addressOf, family, greet } from './servers.js';

const { start } = family();
await installPackages(/#/);
if (await build()) process.exit(1);
const server = start(['--import', 'tsx', 'sandbox/main.ts', 'dist/app/browser'], {
  // A port that is set in the shell may be in use.
  env: { ...process.env, PORT: '0' },
  stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
});
const address = await addressOf(server);
await greet(address, address);
