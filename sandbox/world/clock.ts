/** How many milliseconds the clock of the current request's airline is ahead of the real one. */
let lead = 0;

/** The current time. Nothing in this world reads another clock. */
export const clock = {
  now: () => Date.now() + lead,
  date: () => new Date(clock.now()),
  iso: () => clock.date().toISOString(),
  isMoved: () => lead !== 0,
};

/** Runs synchronous work with the clock this many milliseconds ahead, because each airline has its own time. */
export function whileAhead<T>(by: number, work: () => T): T {
  const before = lead;
  lead = by;
  try {
    return work();
  } finally {
    lead = before;
  }
}
