import type { Call, Service, Wire } from '../kernel/call';
import { Page, Status } from '../kernel/call';
import type { TokenSet } from '../world/identity';
import type { Member } from '../world/members';
import { refusedSignUps } from '../world/special-cases';
import type { Attempt } from './identity-pages';
import { resetPage, signInPage, signUpPage } from './identity-pages';
import { sendBack } from './send-back';

/** The identity provider: its own login pages, and the tokens that an app gets for the code that they return. */
export const identity: Service = {
  path: 'identity',
  rest: {
    'GET authorize': (call) => {
      const member = call.query['prompt'] === 'login' ? undefined : rememberedMember(call);
      return member ? back(call, member, 'login') : loginPage(call);
    },
    'POST authorize': (call) => {
      const { world, query, body } = call;
      const credentials = body as { email?: string; password?: string; as?: string };
      if (query['screen_hint'] === 'signup') return signUp(call, credentials);
      const member = credentials.as ? world.members.byEmail(credentials.as) : world.members.signIn(credentials);
      return member ? back(call, member, 'login') : loginPage(call, { ...credentials, wrong: 'Wrong email or password.' });
    },
    'POST oauth/token': ({ world, body }) => {
      const { code, code_verifier, refresh_token } = body as Record<string, string>;
      const tokens = code ? world.identity.redeem(code, code_verifier) : world.identity.renew(refresh_token ?? '');
      if (!tokens) throw new Status(403, { error: 'invalid_grant', error_description: 'Unknown or invalid refresh token or code.' });
      return wireTokens(tokens);
    },
    'GET v2/logout': ({ query, address }) => sendBack(query['returnTo'] ?? address, {}, remember(address)),
    'GET u/reset-password': () => new Page(resetPage(false)),
    'POST u/reset-password': () => new Page(resetPage(true)),
    'POST dbconnections/change_password': () => new Page("We've just sent you an email to reset your password.", 'text'),
  },
};

function loginPage({ world, address, query }: Call, attempt?: Attempt): Page {
  const signsUp = query['screen_hint'] === 'signup';
  const { screen_hint, ...rest } = query;
  const other = `?${new URLSearchParams(signsUp ? rest : { ...rest, screen_hint: 'signup' })}`;
  const reset = `${address}/identity/u/reset-password?client=${query['client_id']}`;
  return new Page(signsUp ? signUpPage(other, attempt) : signInPage(other, reset, world.travellers(), attempt));
}

function signUp(call: Call, credentials: { email?: string; password?: string }): Page {
  const { redirect_uri, state } = call.query;
  const refusal = refusedSignUps[credentials.email?.split('@')[1] ?? ''];
  if (refusal) return sendBack(redirect_uri, { error: 'access_denied', error_description: refusal.reason, state });
  const member = call.world.members.signUp(credentials);
  const wrong = 'We could not create this account. Choose another password, or log in if you have an account.';
  return member ? back(call, member, 'sign_up') : loginPage(call, { ...credentials, wrong });
}

/** Returns to the app with a code. Only the app that started the login can exchange it for tokens. */
function back(call: Call, member: Member, event: 'login' | 'sign_up'): Page {
  const { client_id: clientId = '', nonce, code_challenge: challenge = '', redirect_uri, state } = call.query;
  const code = call.world.identity.handOff({ member, event, address: call.address, clientId, nonce }, challenge);
  return sendBack(redirect_uri, { code, state }, remember(call.address, member));
}

/** The browser's cookie for the member who has logged in, until they open the log-out page. */
const remember = (address: string, member?: Member) => ({
  'Set-Cookie': `member=${encodeURIComponent(member?.email ?? '')}; Path=${new URL(`${address}/identity`).pathname}; HttpOnly`,
});

const rememberedMember = ({ world, headers }: Call) =>
  world.members.byEmail(decodeURIComponent(/\bmember=([^;]+)/.exec(headers['cookie'] ?? '')?.[1] ?? ''));

const wireTokens = ({ accessToken, idToken, refreshToken, expiresIn }: TokenSet): Wire => ({
  access_token: accessToken,
  id_token: idToken,
  refresh_token: refreshToken,
  scope: 'openid profile email offline_access',
  expires_in: expiresIn,
  token_type: 'Bearer',
});
