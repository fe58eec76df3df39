import type { Service } from '../kernel/call';
import { EventStream, Page } from '../kernel/call';

/**
 * The flag service: all features by client key, and a stream of changes. `world/flags.ts` has the defaults.
 * Switches flags for this airline, for as long as it runs: POST flags/switches {"embedded-auth": true, "app-home-screen-multivar": 2};
 * DELETE flags/switches restores the defaults.
 */
export const flags: Service = {
  path: 'flags',
  rest: {
    'GET api/features/:key': ({ world }) =>
      new Page(JSON.stringify({ status: 200, ...world.flags.payload }), 'json', false, { 'x-sse-support': 'enabled' }),
    'GET sub/:key': ({ world }) =>
      new EventStream((send) => {
        send('features', world.flags.payload);
        return world.flags.follow(() => send('features', world.flags.payload));
      }),
    'POST switches': ({ world, body }) => {
      world.flags.switch(body);
      return world.flags.payload;
    },
    'DELETE switches': ({ world }) => world.flags.reset(),
  },
};
