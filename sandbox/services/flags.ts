import type { Service } from '../kernel/call';

/** The flag service: all features by client key. */
export const flags: Service = {
  path: 'flags',
  rest: { 'GET api/features/:key': () => ({ status: 200, features: {} }) },
};
