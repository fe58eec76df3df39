import type { Call, Service } from '../kernel/call';
import { Page } from '../kernel/call';
import { accountsPage } from './identity-pages';
import { sendBack } from './send-back';

/** Logins with other providers ("google", "facebook", "apple"). Each provider is one page where the tester picks an account. */
export const socialLogin: Service = {
  path: 'gateway/user',
  rest: {
    'GET auth/:provider/start': (call) => new Page(accountsPage(call.params['provider']!, accounts(call))),
    'GET auth/:provider/return': (call) => {
      const { challenge = '', nonce, return: address } = call.query;
      const grant = grantOf(call);
      if (!grant) return sendBack(address, { nonce, error: 'access_denied' });
      return sendBack(address, { nonce, ref: call.world.identity.handOff(grant, challenge) });
    },
    'POST auth/session/retrieve': ({ world, body }) => {
      const data = world.identity.redeem(String(body['ref']), String(body['verifier']));
      return data ? { data } : { data: null, errorCode: 'U1', errorMessage: 'Unknown reference.' };
    },
  },
};

/** The identity provider's name for the other provider. */
const connectionOf = ({ params }: Call) => (params['provider'] === 'google' ? 'google-oauth2' : params['provider']!);

/** The accounts to choose from, each with its link. */
function accounts(call: Call) {
  const link = (as: string) => `return?${new URLSearchParams({ ...call.query, as })}`;
  const known = call.world.members.list.filter(({ subject }) => subject.startsWith(connectionOf(call)));
  return [
    ...known.map(({ email, firstName, lastName }) => ({
      link: link(email),
      who: `${firstName || email} ${lastName}, who has been here before`,
    })),
    { link: link('new'), who: 'Somebody new, whose account begins now' },
    { link: link('maya@tavro.example'), who: 'Maya Kline, whose account has a password and is refused here' },
    { link: link(''), who: 'Nobody, back without signing in' },
  ];
}

function grantOf(call: Call) {
  const { address, query, world } = call;
  const provider = connectionOf(call);
  const isNew = query['as'] === 'new';
  const email = `guest-${crypto.randomUUID().slice(0, 8)}@tavro.example`;
  const member = isNew ? world.members.open({ email, provider }) : world.members.byEmail(query['as']);
  if (!member?.subject.startsWith(provider)) return undefined;
  return { member, event: isNew ? ('sign_up' as const) : ('login' as const), address, clientId: 'sandbox-client-id' };
}
