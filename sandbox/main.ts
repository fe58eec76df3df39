// Starts the airline's services: node --import tsx sandbox/main.ts [FOLDER OF A BUILT APP]; PORT names the port.
import { startSandbox } from './kernel/server';

const { address } = await startSandbox(Number(process.env['PORT'] ?? 0), process.argv[2]);
// Whoever started it says where it stands; started by hand, it says so itself.
if (process.send) process.send(address);
else console.log(address);
