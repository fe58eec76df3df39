import type { Service } from '../kernel/call';

/** The monitoring agent holds errors back until it hears that they are wanted. */
const wanted = () => ({ app: { agents: [], nrServerTime: Date.now() }, err: 1 });

/** Takes whatever monitoring, crash reports and analytics send. Tests look at it with `GET /sandbox/calls`. */
export const monitoring: Service = {
  path: 'monitoring',
  rest: { 'GET *': wanted, 'POST *': wanted },
};
