import { Members } from './members';
import { Sessions } from './sessions';

/** All that one airline knows: what stands fixed, and what travellers have done. */
export class World {
  readonly members = new Members();
  readonly sessions = new Sessions();

  /** The people one may sign in as, for the greeting of `npm start`. */
  travellers(): { email: string; password: string; who: string }[] {
    return this.members.list.map(({ email, password, firstName, lastName }) => ({ email, password, who: `${firstName} ${lastName}` }));
  }
}
