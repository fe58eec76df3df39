/** Counts quick taps. The count starts again `windowMillis` after the first tap. */
export function tapCounter(windowMillis: number) {
  let taps = 0;
  return () => {
    if (!taps) setTimeout(() => (taps = 0), windowMillis);
    return ++taps;
  };
}
