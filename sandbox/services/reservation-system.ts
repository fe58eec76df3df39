import type { Service } from '../kernel/call';
import { sessionOf } from './session-of';

/** The reservation system's sessions and what a session holds. */
export const reservationSystem: Service = {
  path: 'gateway/digital-api/external/api',
  listsErrors: true,
  rest: {
    'POST auth/v1/token/anonymous': ({ world }) => {
      const { token, expires } = world.sessions.start();
      return { data: { token, expires } };
    },
  },
  operations: {
    bookingReset: {
      bookingReset: (_, call) => {
        sessionOf(call);
        return true;
      },
    },
    bookingFromState: {
      booking: (_, call) => {
        sessionOf(call);
        return null;
      },
    },
  },
};
