import type { Service } from '../kernel/call';
import { Status } from '../kernel/call';

/** The aircraft's portal. The airline's machines stand on the ground, where nobody reaches it. */
export const portal: Service = {
  path: 'portal',
  rest: {
    'GET *': () => {
      throw new Status(503, { error: 'No aircraft in reach.' });
    },
  },
};
