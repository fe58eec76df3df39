/**
 * Remembers when something was last read, and decides whether that is too long ago. Phones keep the app open for days, and the app keeps its
 * pages. So whatever can change is read again when the traveller enters its page or comes back to the app, if it is older than its age.
 */
export class ReadAge {
  private readAt = -Infinity;

  /** `longest` is in milliseconds. */
  constructor(private readonly longest: number) {}

  /** Also true if the phone's clock has been put back since. */
  isTooOld() {
    return Math.abs(Date.now() - this.readAt) >= this.longest;
  }

  /** Call it only once the answer is there, so that a failed read is repeated at the next opportunity. */
  renew() {
    this.readAt = Date.now();
  }

  /** What was read no longer counts, for example because it belonged to another member. */
  forget() {
    this.readAt = -Infinity;
  }
}
