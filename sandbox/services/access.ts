import type { Call } from '../kernel/call';
import { Status } from '../kernel/call';
import type { Member } from '../world/members';
import type { Session } from '../world/sessions';

const refused = (code: string, message: string) => new Status(401, { errors: [{ code, message }] });

/** Whose identity token the request carries; without a valid one the gateway turns the request away. */
export function memberOf({ world, bearer }: Call): Member {
  const member = world.members.ofBearer(bearer);
  if (!member) throw refused('H1', 'Invalid token.');
  return member;
}

/** The reservation system's session that the request names. */
export function sessionOf({ world, token }: Call): Session {
  const session = world.sessions.find(token);
  if (!session) throw refused('H2', 'Expired token.');
  return session;
}
