import type { Wire } from '../../kernel/call';
import type { Member } from '../members';
import type { Profile } from './profile';
import { newProfile } from './profile';

/** The people whom a member often travels with: entered by the member, or members themselves. */
export class Companions {
  private readonly described = new Map<string, Profile>();
  private readonly linked = new Map<string, Member>();
  private count = 0;

  constructor(private readonly memberId: string) {}

  /** The companions' current profiles. A linked companion's profile comes from that member's own account. */
  get list(): Profile[] {
    const linked = [...this.linked].map(([id, { profile }]) => ({ ...profile, id }));
    return [...this.described.values(), ...linked].sort((a, b) => Number(a.id) - Number(b.id));
  }

  /** The companion with this id, if this member may change the profile. */
  find(id: string): Profile | undefined {
    return this.described.get(id);
  }

  describe(profile: Wire): Profile {
    const id = this.nextId();
    this.described.set(id, newProfile(id, null, profile));
    return this.described.get(id)!;
  }

  link(member: Member): Profile {
    const known = [...this.linked].find(([, each]) => each === member)?.[0];
    const id = known ?? this.nextId();
    this.linked.set(id, member);
    return { ...member.profile, id };
  }

  remove(id: string): boolean {
    return this.described.delete(id) || this.linked.delete(id);
  }

  private nextId() {
    this.count += 1;
    return `${this.memberId}${String(this.count).padStart(3, '0')}`;
  }
}
