import { firstScreen } from '../errors/first-screen';

/** So long without an answer on the line, and what the first page has asked for is there. */
const QUIET_MILLIS = 1500;
const LATEST_MILLIS = 8000;

/**
 * Ends once the first page is complete, or at the traveller's first touch of it, whichever comes first. What only the next steps need,
 * and what must be there before the signal goes, is loaded then: it doesn't take the line from what the first page shows.
 */
export const firstUse = firstScreen.then(
  () =>
    new Promise<void>((resolve) => {
      const end = new AbortController();
      const finish = () => {
        end.abort();
        resolve();
      };
      for (const event of ['pointerdown', 'keydown', 'wheel'])
        addEventListener(event, finish, { signal: end.signal, capture: true, passive: true });
      let quiet = setTimeout(finish, QUIET_MILLIS);
      const latest = setTimeout(finish, LATEST_MILLIS);
      const answers = new PerformanceObserver(() => {
        clearTimeout(quiet);
        quiet = setTimeout(finish, QUIET_MILLIS);
      });
      answers.observe({ type: 'resource' });
      end.signal.addEventListener('abort', () => {
        answers.disconnect();
        clearTimeout(quiet);
        clearTimeout(latest);
      });
    }),
);
