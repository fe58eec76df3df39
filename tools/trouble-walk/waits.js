/** How long a traveller waits for the outcome, in milliseconds. The app itself gives up after a minute and a half. */
const PATIENCE = 150_000;

export const wait = (millis) => new Promise((resolve) => setTimeout(resolve, millis));

/** Waits until `look` has returned the same result for a while. Returns undefined if it never does. */
export async function settle(look, patience = PATIENCE) {
  const end = Date.now() + patience;
  let [last, since] = [undefined, Date.now()];
  while (Date.now() < end) {
    const now = await look().catch(() => undefined);
    if (now !== last) [last, since] = [now, Date.now()];
    if (last && Date.now() - since > 700) return last;
    await wait(250);
  }
  return undefined;
}
