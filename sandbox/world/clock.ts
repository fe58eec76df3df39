/** Milliseconds by which the clock of the airline being asked is ahead of the real one. */
let lead = 0;

/** What time it is. Nothing in this world looks at another clock. */
export const clock = {
  now: () => Date.now() + lead,
  date: () => new Date(clock.now()),
  iso: () => clock.date().toISOString(),
  isMoved: () => lead !== 0,
};

/** Does something, all at once, by a clock that is ahead by so much: each airline has a time of its own. */
export function whileAhead<T>(by: number, work: () => T): T {
  const before = lead;
  lead = by;
  try {
    return work();
  } finally {
    lead = before;
  }
}
