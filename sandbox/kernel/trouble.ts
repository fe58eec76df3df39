import { setTimeout as wait } from 'node:timers/promises';

/** What should go wrong with the next answers of an operation. */
export interface Trouble {
  /** The operation's name, or the path after the service's own, such as "auth/v1/token/anonymous". */
  operation: string;
  /** How many answers are affected; one by default. */
  times?: number;
  /** How many answers pass unharmed before the trouble begins. */
  after?: number;
  /** Delays the answer by this many milliseconds of the airline's time. */
  late?: number;
  /** The work is done, but the connection breaks before the answer. */
  lost?: boolean;
  /** The request never arrives: nothing is done, and the connection breaks. */
  dropped?: boolean;
  /** The request arrives this many milliseconds late, so that others may overtake it. */
  slow?: number;
  /** The request arrives twice, and the first answer is returned. */
  doubled?: boolean;
  /** The answer shows booked trips as they were before their last commit. */
  old?: boolean;
  /** The answer has all its data, but also lists an error without a code. */
  flawed?: boolean;
  /** Nothing is done; the answer is this HTTP status. */
  status?: number;
  /** Nothing is done; the answer refuses with this code. */
  code?: string;
  message?: string;
  /** Holds back this many answers and then sends them in reverse order. */
  reverse?: number;
}

/** The trouble ordered for one airline. */
export class Troubles {
  private list: Trouble[] = [];
  private held: (() => void)[] = [];

  order(trouble: Trouble) {
    this.list.push({ ...trouble, times: trouble.reverse ?? trouble.times ?? 1 });
  }

  clear() {
    this.list = [];
    this.held.splice(0).forEach((release) => release());
  }

  /** Returns the trouble for this request, and counts it as used once. */
  next(operation: string): Trouble | undefined {
    const trouble = this.list.find((each) => each.operation === operation);
    if (!trouble) return undefined;
    if (trouble.after) {
      trouble.after -= 1;
      return undefined;
    }
    trouble.times! -= 1;
    if (!trouble.times) this.list.splice(this.list.indexOf(trouble), 1);
    return trouble;
  }

  /** Holds an answer back for as long as its trouble requires. */
  async delay(trouble: Trouble | undefined, now: () => number) {
    await until(now, trouble?.late);
    if (!trouble?.reverse) return;
    const released = new Promise<void>((release) => this.held.unshift(release));
    if (this.held.length === trouble.reverse) void this.releaseInTurn();
    await released;
  }

  private async releaseInTurn() {
    for (const release of this.held.splice(0)) {
      release();
      await wait(20); // the answers leave one after the other
    }
  }
}

/** Waits by the airline's clock, so that whoever moves it ahead waits less. */
export async function until(now: () => number, millis = 0) {
  for (const end = now() + millis; now() < end;) await wait(Math.min(50, end - now()));
}
