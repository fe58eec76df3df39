import { clock } from '../clock';
interface Credit {
  key: string;
  issued: string;
  /** When the credit expires, without a time zone. */
  expires: string;
  cents: number;
  left: number;
}

const YEAR = 365 * 24 * 3600_000;
const moment = (time: number) => new Date(time).toISOString().slice(0, 19);

/** Money that the airline holds for a person, from trips that were cancelled or changed. Amounts are in dollars. */
export class Credits {
  readonly list: Credit[] = [];

  private get valid(): Credit[] {
    const now = moment(clock.now());
    return this.list.filter(({ expires }) => expires > now);
  }

  get available(): number {
    return this.valid.reduce((sum, { left }) => sum + left, 0) / 100;
  }

  add(amount: number, daysAgo = 0) {
    const cents = Math.round(amount * 100);
    const issued = clock.now() - daysAgo * 24 * 3600_000;
    const midnight = `${moment(issued + YEAR).slice(0, 10)}T00:00:00`;
    this.list.push({ key: crypto.randomUUID(), issued: moment(issued), expires: midnight, cents, left: cents });
  }

  /** Spends the oldest credits first. Returns false and takes nothing if there isn't enough. */
  spend(amount: number): boolean {
    let due = Math.round(amount * 100);
    if (due > Math.round(this.available * 100)) return false;
    for (const credit of this.valid) {
      const taken = Math.min(due, credit.left);
      credit.left -= taken;
      due -= taken;
    }
    return true;
  }
}
