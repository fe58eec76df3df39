// Starts the airline's services and the app in development mode, both on free ports.
import { installPackages } from './install.js';
import { addressOf, answers, family, freePort, greet } from './servers.js';

const { start } = family();
await installPackages();
const sandbox = start(['--watch', '--watch-preserve-output', '--import', 'tsx', 'sandbox/main.ts'], {
  // The sandbox itself would choose another port at every restart.
  env: { ...process.env, PORT: String(await freePort()) },
  stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
});
const services = await addressOf(sandbox);
const port = await freePort();
start(['node_modules/@angular/cli/bin/ng.js', 'serve', '--port', String(port), '--proxy-config', 'proxy.conf.js'], {
  env: { ...process.env, SANDBOX: services },
  stdio: 'inherit',
});
await answers(`http://localhost:${port}`);
await greet(`http://localhost:${port}`, services);
