/** Counts taps that follow each other quickly: `windowMillis` after the first of them it begins anew. */
export function tapCounter(windowMillis: number) {
  let taps = 0;
  return () => {
    if (!taps) setTimeout(() => (taps = 0), windowMillis);
    return ++taps;
  };
}
