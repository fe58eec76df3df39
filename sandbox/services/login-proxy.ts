import type { Call, Service, Wire } from '../kernel/call';
import { Status } from '../kernel/call';

/** The gateway's proxy in front of the identity provider, for the app's own login pages. */
export const loginProxy: Service = {
  path: 'gateway/user',
  rest: {
    'POST auth/login': (call) => {
      const member = call.world.members.signIn(call.body);
      return member ? { data: call.world.identity.start({ member, event: 'login', ...client(call) }) } : refusal('U43');
    },
    'POST auth/signup': (call) => {
      const member = call.world.members.signUp(call.body);
      return member ? { data: call.world.identity.start({ member, event: 'sign_up', ...client(call) }) } : refusal('U44');
    },
    'POST auth/token/refresh': ({ world, body }) => {
      const data = world.identity.renew(String(body['refreshToken']));
      if (!data) throw new Status(401, { error: 'invalid_grant' });
      return { data };
    },
    'POST auth/logout': ({ world, body }) => world.identity.revoke(String(body['refreshToken'])),
  },
};

const client = ({ address }: Call) => ({ address, clientId: 'sandbox-client-id' });
const refusal = (errorCode: string): Wire => ({ data: null, errorCode, errorMessage: 'The identity provider refused.' });
