import { pageRestored } from '../../platform/browser/page-restored';
import { readSession, writeSession } from '../../platform/storage/session-storage';

const TAB = 'tavroTab';

/** A page that is being reloaded releases its name within this many attempts. */
const ATTEMPTS = 4;
const PAUSE_MILLIS = 100;

/**
 * Whether this tab is a copy of another one that is still open. A copy starts with the other tab's session storage. So each tab stores a
 * name there and locks it for all tabs of the browser: if another tab holds the lock, the name was copied.
 */
export async function isCopiedTab(): Promise<boolean> {
  // Web views have only one tab, and older ones have no locks.
  if (!('locks' in navigator)) return false;
  // A page that the browser restores from its cache has released its lock, and needs it again.
  pageRestored().subscribe(() => void hold(readSession(TAB)!));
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

/** Locks the name until the page is left, unless another tab has locked it. Without locks, each tab counts as the only one. */
function hold(name: string): Promise<boolean> {
  return new Promise((resolve) => {
    const untilLeft = (lock: Lock | null) => {
      resolve(!!lock);
      return lock && new Promise<void>((release) => window.addEventListener('pagehide', () => release(), { once: true }));
    };
    // In an async function, a call that throws at once also ends in the catch.
    const request = async () => navigator.locks.request(`${TAB} ${name}`, { ifAvailable: true }, untilLeft);
    request().catch(() => resolve(true));
  });
}
