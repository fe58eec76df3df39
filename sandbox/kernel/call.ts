import type { World } from '../world/world';

/** What a service knows about a request. */
export interface Call {
  world: World;
  /** The reservation system's session token, from wherever the request contains it. */
  token: string | undefined;
  /** The identity provider's access token, without "Bearer ". */
  bearer: string | undefined;
  /** Parts of the path named in the route. */
  params: Record<string, string>;
  query: Record<string, string>;
  headers: Record<string, string | undefined>;
  /** The request's JSON body, or all variables of a GraphQL request. */
  body: Record<string, unknown>;
  /** This airline's base address, for links to its own pages. */
  address: string;
}

// Arguments and answers as they are sent. Nothing guarantees their shape, so services check it where it matters.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Wire = any;

/** Returns the complete value of one root field. Fields that the document doesn't select are removed afterwards. */
export type Field = (args: Wire, call: Call) => Wire;
/** The root fields that documents sent to one operation may select. */
export type Operation = Record<string, Field>;
/** Answers a REST request with JSON, or with a `Page`. */
export type Rest = (call: Call) => Wire;

/** One service of the airline, at its own path. */
export interface Service {
  /** The path under the airline's address, such as "gateway/booking". */
  path: string;
  /** GraphQL operations by the last part of the address, or by the document's name where all share one address. */
  operations?: Record<string, Operation>;
  /** Root fields that any document sent to this service may select, whatever its operation is called. */
  schema?: Operation;
  /** Refusals are in a list of errors next to the data, not inside their fields. */
  listsErrors?: boolean;
  /** REST requests as "GET loyalty/ledger", with ":name" for a variable part and "*" at the end for the whole rest. */
  rest?: Record<string, Rest>;
}

/** A refusal as the gateway sends it: HTTP 200 with the code in the operation's field, or at the top of a REST answer. */
export class Refusal extends Error {
  constructor(
    readonly code: string,
    message = '',
    readonly details: Wire = null,
  ) {
    super(message);
  }
}

/** An answer with its own HTTP status. */
export class Status extends Error {
  constructor(
    readonly status: number,
    readonly body: Wire = { error: 'refused' },
  ) {
    super(String(status));
  }
}

/** An HTML page, a text, a file or a redirect instead of JSON. */
export class Page {
  constructor(
    readonly content: string | Buffer,
    readonly type = 'html',
    readonly redirect = false,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** An answer that stays open. `open` starts it and returns the function that ends it. */
export class EventStream {
  constructor(readonly open: (send: (event: string, data: Wire) => void) => () => void) {}
}

/**
 * An answer whose text is sent in pieces, with a short pause between them. It ends after the last piece, unless it breaks off or falls
 * silent there.
 */
export class TextStream {
  constructor(
    readonly pieces: readonly string[],
    readonly end: 'whole' | 'broken' | 'silent' = 'whole',
  ) {}
}

/** The sandbox doesn't implement a request. Whoever adds a request to the app also adds its answer here. */
export class Missing extends Error {}
