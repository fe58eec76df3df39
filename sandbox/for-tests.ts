import { startSandbox } from './kernel/server';

/** Starts the airline's services for a run of unit tests, and stops them at the end. */
export default async function setup() {
  const { address, server } = await startSandbox();
  process.env['SANDBOX'] = address;
  return () => {
    server.closeAllConnections();
    server.close();
  };
}
