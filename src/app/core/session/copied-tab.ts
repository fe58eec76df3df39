import { readSession, writeSession } from '../../platform/storage/session-storage';

const TAB = 'tavroTab';

/** A page that is being reloaded lets go of its name within these attempts. */
const ATTEMPTS = 4;
const PAUSE_MILLIS = 100;

/**
 * Whether this tab of the browser is a copy of one that is still open. A copy begins with the other's session storage. So each tab keeps a
 * name there, and holds it in the one place that all tabs share: a name that somebody else holds was copied.
 */
export async function isCopiedTab(): Promise<boolean> {
  // Web views have one tab, and older ones no locks.
  if (!('locks' in navigator)) return false;
  // The browser may bring a page back as it was.
  window.addEventListener('pageshow', ({ persisted }) => persisted && void hold(readSession(TAB)!));
  const name = readSession<string>(TAB);
  for (let attempt = 0; name && attempt < ATTEMPTS; attempt += 1) {
    if (await hold(name)) return false;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MILLIS));
  }
  const ownName = crypto.randomUUID();
  writeSession(TAB, ownName);
  await hold(ownName);
  return !!name;
}

/** Holds the name until the page goes, unless another tab has it. Where the browser gives no locks, each tab is taken for the only one. */
function hold(name: string): Promise<boolean> {
  return new Promise((resolve) => {
    const untilLeft = (lock: Lock | null) => {
      resolve(!!lock);
      return lock && new Promise<void>((release) => window.addEventListener('pagehide', () => release(), { once: true }));
    };
    navigator.locks.request(`${TAB} ${name}`, { ifAvailable: true }, untilLeft).catch(() => resolve(true));
  });
}
