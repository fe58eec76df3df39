import type { World } from '../world/world';

/** What a service knows of one request. */
export interface Call {
  world: World;
  /** The reservation system's session token, wherever the request carries it. */
  token: string | undefined;
  /** The identity provider's access token, without "Bearer ". */
  bearer: string | undefined;
  /** Parts of the path named in the route. */
  params: Record<string, string>;
  query: Record<string, string>;
  headers: Record<string, string | undefined>;
  /** The request's JSON body, or the whole variables of a GraphQL request. */
  body: Record<string, unknown>;
  /** Where this airline stands, as its own pages and links name it. */
  address: string;
}

// Arguments and answers are the wire's: their shape is the other side's word and is read with care where it matters.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Wire = any;

/** Answers one root field of a GraphQL document, whole; what the document does not select is cut off afterwards. */
export type Field = (args: Wire, call: Call) => Wire;
/** The root fields that the documents sent to one operation may ask for. */
export type Operation = Record<string, Field>;
/** Answers a REST request with JSON, or with a `Page`. */
export type Rest = (call: Call) => Wire;

/** One service of the airline behind its own path. */
export interface Service {
  /** The path under the airline's address, such as "gateway/booking". */
  path: string;
  /** GraphQL operations by the last part of the address, or by the document's name where all go to one address. */
  operations?: Record<string, Operation>;
  /** Root fields that any document sent to this service may ask for, whatever it calls itself. */
  schema?: Operation;
  /** Refusals of its operations stand in a list of errors beside the data, not inside their fields. */
  listsErrors?: boolean;
  /** REST requests as "GET loyalty/ledger", with ":name" for a part that varies and "*" at the end for all that follows. */
  rest?: Record<string, Rest>;
}

/** A refusal in the gateway's manner: HTTP 200 with the code in the operation's field, or at the top of a REST answer. */
export class Refusal extends Error {
  constructor(
    readonly code: string,
    message = '',
    readonly details: Wire = null,
  ) {
    super(message);
  }
}

/** An answer with a status of its own. */
export class Status extends Error {
  constructor(
    readonly status: number,
    readonly body: Wire = { error: 'refused' },
  ) {
    super(String(status));
  }
}

/** A page for a person, a text, a file or a redirect in place of JSON. */
export class Page {
  constructor(
    readonly content: string | Buffer,
    readonly type = 'html',
    readonly redirect = false,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** An answer that goes on: `open` begins it and returns what ends it. */
export class EventStream {
  constructor(readonly open: (send: (event: string, data: Wire) => void) => () => void) {}
}

/** An answer whose text leaves piece by piece, a blink apart. It ends after the last, unless it breaks off or falls silent there. */
export class TextStream {
  constructor(
    readonly pieces: readonly string[],
    readonly end: 'whole' | 'broken' | 'silent' = 'whole',
  ) {}
}

/** The sandbox itself lacks what was asked for: whoever adds the request adds the answer. */
export class Missing extends Error {}
