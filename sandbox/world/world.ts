import { Bookings } from './bookings';
import { demoMembers } from './demo-members';
import { Flags } from './flags';
import { Identity } from './identity';
import { Members } from './members';
import { Sessions } from './sessions';

/** All that one airline knows: what stands fixed, and what travellers have done. */
export class World {
  readonly bookings = new Bookings();
  readonly members = new Members(demoMembers());
  readonly identity = new Identity();
  readonly flags = new Flags();
  readonly sessions = new Sessions();

  /** The people one may sign in as, for the greeting of `npm start`. */
  travellers(): { email: string; password: string; who: string }[] {
    const demo = this.members.list.filter(({ about }) => about);
    return demo.map(({ email, password = '', about, firstName, lastName }) => ({
      email,
      password,
      who: `${firstName} ${lastName}, ${about}`,
    }));
  }
}
