import type { Call } from '../kernel/call';
import { Status } from '../kernel/call';
import type { Member } from '../world/members';

/** The member whose identity token the request contains. Without a valid token the gateway rejects the request. */
export function memberOf({ world, bearer }: Call): Member {
  const member = world.members.ofBearer(bearer);
  if (!member) throw new Status(401, { errors: [{ code: 'H1', message: 'Invalid token.' }] });
  return member;
}
