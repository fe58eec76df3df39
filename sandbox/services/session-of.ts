import type { Call } from '../kernel/call';
import { Refusal } from '../kernel/call';

/** The session that a request names. The app answers the refusal by starting a new one. */
export function sessionOf(call: Call) {
  const session = call.world.sessions.find(call.token);
  if (!session) throw new Refusal('H2', 'The session has expired.');
  return session;
}
