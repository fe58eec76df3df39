import type { Call } from '../kernel/call';
import { Status } from '../kernel/call';
import type { Member } from '../world/members';

/** Whose identity token the request carries; without a valid one the gateway turns the request away. */
export function memberOf({ world, bearer }: Call): Member {
  const member = world.members.ofBearer(bearer);
  if (!member) throw new Status(401, { errors: [{ code: 'H1', message: 'Invalid token.' }] });
  return member;
}
