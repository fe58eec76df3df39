// Starts the airline's services: node --import tsx sandbox/main.ts [FOLDER OF A BUILT APP]; PORT sets the port.
import { startSandbox } from './kernel/server';

const { address } = await startSandbox(Number(process.env['PORT'] ?? 0), process.argv[2]);
// A parent process gets the address as a message. When started by hand, the sandbox prints it.
if (process.send) process.send(address);
else console.log(address);
// A parent process that crashes can't stop the sandbox.
process.on('disconnect', () => process.exit());
