import { existsSync, readFileSync } from 'node:fs';
import { readdir } from 'node:fs/promises';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, relative } from 'node:path';
import type { Express, Response } from 'express';
import express from 'express';
import type { Boarding } from '../world/world';
import { Airline } from './airline';
import type { Trouble } from './trouble';

/** Starts the airline's services, with a built app in front of them when a folder is given. */
export async function startSandbox(port = 0, folder?: string): Promise<{ address: string; server: Server }> {
  const app = express();
  app.disable('x-powered-by');
  app.use((request, response, next) => {
    response.set({
      'Access-Control-Allow-Origin': '*',
      'Access-Control-Allow-Headers': '*, Authorization, Content-Type, Platform',
      'Access-Control-Allow-Methods': '*',
      'Access-Control-Expose-Headers': '*',
    });
    if (request.method === 'OPTIONS') response.sendStatus(204);
    else next();
  });
  // Reports are lines of JSON and arrive with any content type.
  app.use(express.text({ limit: '10mb', type: ({ url }) => /\/monitoring\//.test(url ?? '') }));
  app.use(express.json({ limit: '10mb', type: ['application/json', 'text/plain', 'application/octet-stream'] }), express.urlencoded());
  serveAirlines(app);
  if (folder) await serveApp(app, folder);
  const server = app.listen(port);
  // By default, the server closes an idle connection after a few seconds, and a request that is sent at that moment fails.
  server.keepAliveTimeout = 0;
  await new Promise((resolve) => server.once('listening', resolve));
  return { address: `http://localhost:${(server.address() as AddressInfo).port}`, server };
}

/** The main airline is at the address itself. Any other name under "/worlds" is a separate airline for a test. */
function serveAirlines(app: Express) {
  const airlines = new Map<string, Airline>();
  const airlineOf = (name: string) => airlines.get(name) ?? airlines.set(name, new Airline()).get(name)!;

  app.use(async (request, response, next) => {
    const [, prefix = '', name = ''] = /^(\/worlds\/([^/]+))?/.exec(request.path) ?? [];
    const path = request.path.slice(prefix.length + 1);
    const airline = airlineOf(name);
    const host = request.headers['x-forwarded-host'] ?? request.headers.host;
    const address = `http://${String(host)}${prefix}`;
    if (path === 'sandbox/restart' && request.method === 'POST') {
      airlines.delete(name);
      response.json({});
    } else if (path === 'sandbox/trouble' && request.method === 'POST') {
      airline.troubles.order(request.body as Trouble);
      response.json({});
    } else if (path === 'sandbox/trouble' && request.method === 'DELETE') {
      airline.troubles.clear();
      response.json({});
    } else if (path === 'sandbox/clock' && request.method === 'POST') {
      const { now } = (request.body ?? {}) as { now?: number | string };
      response.json(airline.setClock(now));
    } else if (path === 'sandbox/new-time' && request.method === 'POST') {
      response.json(airline.postpone(request.body as { recordLocator: string; minutes: number }));
    } else if (path === 'sandbox/trips' && request.method === 'POST') {
      const { copy, firstName, lastName } = request.body as Record<'copy' | 'firstName' | 'lastName', string>;
      response.json(airline.world.copyTrip(copy, firstName, lastName));
    } else if (path === 'sandbox/aircraft' && request.method === 'POST') {
      response.json(airline.board(request.body as Boarding));
    } else if (path === 'sandbox/aircraft' && request.method === 'DELETE') {
      response.json(airline.board());
    } else if (path === 'sandbox/calls' && request.method === 'DELETE') {
      airline.arrivals.length = 0;
      response.json({});
    } else if (path === 'sandbox/calls') {
      const { operation } = request.query;
      response.json(airline.arrivals.filter((each) => !operation || each.operation === operation));
    } else if (path === 'sandbox/bookings') {
      response.json(airline.world.sales());
    } else if (path === 'sandbox/travellers') {
      response.json(airline.world.travellers());
    } else if (/^(gateway|pci|identity|cms|flags|portal|monitoring|card|chat|contact-db|partners|tiles)(\/|$)/.test(path)) {
      await airline.handle(request, response, address, path);
    } else next();
  });
}

const types: Record<string, string> = {
  '.js': 'text/javascript',
  '.html': 'text/html',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
};

/** Serves the built app with the headers and the compressed files that the build has put next to its folder. */
async function serveApp(app: Express, folder: string) {
  const files = new Map<string, { plain: Buffer; small?: Buffer }>();
  for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
    if (!entry.isFile()) continue;
    const path = join(entry.parentPath, entry.name);
    const name = relative(folder, path);
    const small = join(folder, '../compressed', `${name}.br`);
    files.set(`/${name}`, { plain: readFileSync(path), small: existsSync(small) ? readFileSync(small) : undefined });
  }
  const lines = readFileSync(join(folder, '../headers.txt'), 'utf8').matchAll(/^([^:]+): (.+)$/gm);
  const headers = Object.fromEntries([...lines].map(([, name, value]) => [name, value]));
  const send = (response: Response, path: string, compressed: boolean) => {
    const file = files.get(path)!;
    const small = compressed ? file.small : undefined;
    response
      .vary('Accept-Encoding')
      .set(headers)
      .type(types[extname(path)] ?? extname(path));
    response.set('Cache-Control', /-[\w-]{8}\.(js|css)$/.test(path) ? 'max-age=31536000, immutable' : 'no-cache');
    if (small) response.set('Content-Encoding', 'br');
    response.send(small ?? file.plain);
  };
  app.get('/{*path}', (request, response) => {
    const compressed = request.acceptsEncodings('br') === 'br';
    if (files.has(request.path)) send(response, request.path, compressed);
    // Pages of the app have no extension. A missing script must not be answered with a page.
    else if (extname(request.path)) response.sendStatus(404);
    else send(response, '/index.html', compressed);
  });
}
