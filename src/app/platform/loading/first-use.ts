import { firstScreen } from '../errors/first-screen';

/** After this time without an answer, everything that the first page requested has arrived. */
const QUIET_MILLIS = 1500;
const LATEST_MILLIS = 8000;

/**
 * Resolves once the first page is complete or the traveller first touches it. Code for the next steps, and code that must be there before
 * the connection is lost, loads then, so that it doesn't slow down the first page.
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
