import { clock } from '../clock';

/** The bank's possible decisions, and what each of them means. */
export const decisions: Record<string, string> = {
  A: 'The card is granted, and pays at once.',
  P: 'The bank takes its time.',
  C: 'The application was given up.',
  D: 'There is an application already.',
  BA8: 'The card is granted, but has no number yet.',
  BA21: 'The application has failed, and can be made again.',
  BA6: 'Nobody can tell how the application ended.',
};

/** How long the gateway remembers a decision. */
const MEMORY = 15 * 60_000;

/** A member's application for the airline's card. */
export class CardApplication {
  private latest?: { state: string; since: number };

  /** "open", or one of the `decisions`. Missing without an application. */
  get state() {
    return this.latest && clock.now() - this.latest.since < MEMORY ? this.latest.state : undefined;
  }

  begin() {
    this.latest = { state: 'open', since: clock.now() };
  }

  decide(state: string) {
    this.latest = { state, since: clock.now() };
  }
}
