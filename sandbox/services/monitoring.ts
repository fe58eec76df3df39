import type { Service } from '../kernel/call';

/** The monitoring agent holds errors back until an answer tells it to send them. */
const wanted = () => ({ app: { agents: [], nrServerTime: Date.now() }, err: 1 });

/** Accepts everything that monitoring, crash reports and analytics send. Tests read it with `GET /sandbox/calls`. */
export const monitoring: Service = {
  path: 'monitoring',
  rest: { 'GET *': wanted, 'POST *': wanted },
};
