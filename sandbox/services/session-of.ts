import type { Call } from '../kernel/call';
import { Refusal } from '../kernel/call';

/** The request's session. If it has expired, the app starts a new one. */
export function sessionOf(call: Call) {
  const session = call.world.sessions.find(call.token);
  if (!session) throw new Refusal('H2', 'The session has expired.');
  return session;
}
