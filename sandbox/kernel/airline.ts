import { setTimeout as wait } from 'node:timers/promises';
import { gzipSync } from 'node:zlib';
import type { Request, Response } from 'express';
import { services } from '../services/services';
import { whileAhead } from '../world/clock';
import type { Boarding } from '../world/world';
import { World } from '../world/world';
import type { Call, Rest, Service, Wire } from './call';
import { EventStream, Missing, Page, Refusal, Status, TextStream } from './call';
import { answer } from './graphql';
import { Troubles, until } from './trouble';

/** A request as it arrived, for tests that check what the airline received. */
interface Arrival {
  service: string;
  operation: string;
  method: string;
  url: string;
  headers: Request['headers'];
  body: Wire;
  /** Set unless trouble has kept the airline from working on it. */
  isDone?: boolean;
}

/** An airline with its own world and services. Airlines share nothing. */
export class Airline {
  readonly world = new World();
  /** How many milliseconds its clock is ahead of the real one. */
  private lead = 0;
  readonly troubles = new Troubles();
  readonly arrivals: Arrival[] = [];

  async handle(request: Request, response: Response, address: string, path: string) {
    const { service, rest, found } = findAnswer(request, path);
    const operation = found?.name ?? rest;
    const trouble = this.troubles.next(operation);
    if (trouble?.dropped) return breakOff(response);
    await until(() => this.now(), trouble?.slow);
    const arrival: Arrival = {
      service: service?.path ?? '',
      operation,
      method: request.method,
      url: request.originalUrl,
      headers: request.headers,
      body: request.body as unknown,
    };
    this.arrivals.push(arrival);
    try {
      if (trouble?.status) throw new Status(trouble.status, { error: trouble.message ?? 'The service has a bad day.' });
      if (!found) throw new Missing(`The sandbox has no ${request.method} "${path}"`);
      const call = this.callOf(request, address, found.params);
      const refusal = trouble?.code ? new Refusal(trouble.code, trouble.message ?? '') : undefined;
      const work = () => whileAhead(this.lead, () => found.answer(call, refusal));
      const body = trouble?.old ? this.world.bookings.whileBehind(work) : work();
      if (trouble?.flawed) body.errors = [{ message: 'A part of the answer could not be read.' }];
      arrival.isDone = !refusal;
      if (trouble?.doubled) ignoreFailure(work);
      await this.troubles.delay(trouble, () => this.now());
      if (trouble?.lost) breakOff(response);
      else send(response, body);
    } catch (error) {
      await this.troubles.delay(trouble, () => this.now());
      // A lost answer may also be a refusal.
      if (trouble?.lost && !(error instanceof Missing)) breakOff(response);
      else sendFailure(response, error, operation);
    }
  }

  /** Sets the clock, which continues from there. Without a moment it returns to the real time. */
  setClock(moment?: number | string) {
    this.lead = moment === undefined ? 0 : new Date(moment).getTime() - Date.now();
    return { now: new Date(this.now()).toISOString() };
  }

  private now() {
    return Date.now() + this.lead;
  }

  /** Puts the airline's one phone on a trip's next flight, or back on the ground without a trip. */
  board(place?: Boarding) {
    if (!place) this.world.onBoard.land();
    return { isOnBoard: !!place && whileAhead(this.lead, () => this.world.board(place)) };
  }

  /** Gives a trip's flights a new time. */
  postpone(move: { recordLocator: string; minutes: number }) {
    return whileAhead(this.lead, () => this.world.postpone(move));
  }

  private callOf(request: Request, address: string, params: Record<string, string>): Call {
    const authorization = request.headers.authorization ?? '';
    const bearer = /^Bearer (.*)/.exec(authorization)?.[1];
    const body = (request.body ?? {}) as Record<string, Wire>;
    const variables = (body['variables'] ?? body) as Record<string, Wire>;
    const input = (variables['input'] ?? {}) as Record<string, Wire>;
    const { token: plain, dotrezToken, dotRezToken, digitalApiToken, navToken } = variables;
    const spots = [plain, input['navToken'], dotrezToken, input['dotrezToken'], digitalApiToken, dotRezToken, navToken];
    const token = spots.find((each): each is string => typeof each === 'string');
    return {
      world: this.world,
      address,
      params,
      bearer,
      token: token ?? (bearer === undefined && authorization ? authorization : undefined),
      query: request.query as Record<string, string>,
      headers: request.headers as Record<string, string>,
      body: variables,
    };
  }
}

/** Does the work of a doubled request again. Nobody gets the second answer, so a failure doesn't matter. */
function ignoreFailure(work: () => Wire) {
  try {
    work();
  } catch {
    // The first answer counts.
  }
}

interface Found {
  name: string;
  params: Record<string, string>;
  answer: (call: Call, refusal?: Refusal) => Wire;
}

/** Several services may share a path: the first that knows the operation answers. */
function findAnswer(request: Request, path: string) {
  const fitting = services.filter((each) => path === each.path || path.startsWith(`${each.path}/`));
  for (const service of fitting) {
    const rest = path.slice(service.path.length + 1);
    const found = findRest(service, request.method, rest) ?? findOperation(service, request, rest);
    if (found) return { service, rest, found };
  }
  const [service] = fitting;
  return { service, rest: path.slice((service?.path.length ?? -1) + 1), found: undefined };
}

function findRest(service: Service, method: string, path: string): Found | undefined {
  for (const [route, handler] of Object.entries(service.rest ?? {})) {
    const params = match(route, `${method} ${path}`);
    if (params) return { name: path, params, answer: (call, refusal) => answerRest(handler, call, refusal) };
  }
  return undefined;
}

function answerRest(handler: Rest, call: Call, refusal?: Refusal): Wire {
  if (refusal) throw refusal;
  return handler(call);
}

function match(route: string, asked: string) {
  const names: string[] = [];
  const pattern = route
    .replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
    .replace(/\\\*$/, '.*')
    .replace(/:(\w+)/g, (_, name: string) => {
      names.push(name);
      return '([^/]+)';
    });
  const found = new RegExp(`^${pattern}$`).exec(asked);
  return found && Object.fromEntries(names.map((name, i) => [name, decodeURIComponent(found[i + 1]!)]));
}

function findOperation(service: Service, request: Request, path: string): Found | undefined {
  const body = (request.body ?? {}) as { query?: string; operationName?: string; variables?: Record<string, Wire> };
  const last = path.split('/').pop() ?? '';
  const name =
    last in (service.operations ?? {}) ? last : (body.operationName ?? /\b(?:query|mutation)\s+(\w+)/.exec(body.query ?? '')?.[1] ?? '');
  const operation = service.operations?.[name] ?? service.schema;
  if (!operation || !body.query) return undefined;
  const isPrivate = /^(gateway|pci)\//.test(service.path) && !service.listsErrors && !/^(pgraph|graph\/public)\//.test(path);
  const refusing = (refusal: Refusal) =>
    Object.fromEntries(
      Object.keys(operation).map((field) => [
        field,
        () => {
          throw refusal;
        },
      ]),
    );
  return {
    name,
    params: {},
    answer: (call, refusal) => {
      if (isPrivate && !call.bearer) throw new Missing(`${service.path} would refuse "${path}" to a traveller who has not signed in`);
      const errors: Wire[] | undefined = service.listsErrors ? [] : undefined;
      const fields = refusal ? refusing(refusal) : operation;
      const data = answer(`${service.path} ${name}`, fields, body.query!, body.variables ?? {}, call, errors);
      return { data, ...(errors?.length && { errors }) };
    },
  };
}

function send(response: Response, body: Wire) {
  if (body instanceof EventStream) return stream(response, body);
  if (body instanceof TextStream) return void write(response, body);
  if (!(body instanceof Page)) return sendJson(response, JSON.stringify(body ?? {}));
  response.set(body.headers);
  if (body.redirect) return void response.redirect(String(body.content));
  response.type(body.type).send(body.content);
}

/** Compresses long answers, as the airline's gateway does. Otherwise the list of cities would hold up the first page. */
function sendJson(response: Response, text: string) {
  response.type('json');
  if (text.length < 1000 || !response.req.acceptsEncodings('gzip')) return void response.send(text);
  response.set('Content-Encoding', 'gzip').send(gzipSync(text));
}

/** Ends the connection after the headers, because a browser repeats a request by itself when it gets no answer at all. */
function breakOff(response: Response) {
  response.writeHead(200, { 'Content-Length': 1 }).flushHeaders();
  response.socket?.destroySoon();
}

function stream(response: Response, { open }: EventStream) {
  response.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' });
  const end = open((event, data) => response.write(`event: ${event}\ndata: ${JSON.stringify(data)}\n\n`));
  response.on('close', end);
}

const PIECE_PAUSE_MILLIS = 25;

async function write(response: Response, { pieces, end }: TextStream) {
  // A proxy that compresses the stream would hold the pieces back until the last one.
  response.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store, no-transform' });
  for (const piece of pieces) {
    if (response.closed) return;
    response.write(piece);
    await wait(PIECE_PAUSE_MILLIS);
  }
  if (end === 'whole') response.end();
  if (end === 'broken') response.destroy();
}

function sendFailure(response: Response, error: unknown, operation: string) {
  if (error instanceof Status) return void response.status(error.status).json(error.body);
  // A REST refusal is at the top of the answer. GraphQL refusals are already inside their fields.
  if (error instanceof Refusal)
    return void response.json({ errorCode: error.code, errorMessage: error.message, details: error.details as unknown });
  const message = error instanceof Missing ? error.message : `${operation} broke: ${error instanceof Error ? error.stack : String(error)}`;
  console.error(`\nSandbox: ${message}\n`);
  // 501 means that the sandbox itself is at fault, so tests fail when they get it.
  response.status(501).json({ error: message });
}
