import { readSession, writeSession } from '../../platform/storage/session-storage';

const TAB = 'tavroTab';

/** A page that is being reloaded lets go of its name within this time. */
const PATIENCE_MILLIS = 300;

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
  if (name && (await hold(name))) return false;
  const ownName = crypto.randomUUID();
  writeSession(TAB, ownName);
  await hold(ownName);
  return !!name;
}

/** Holds the name until the page goes. */
function hold(name: string): Promise<boolean> {
  return new Promise((resolve) => {
    const untilLeft = () => {
      resolve(true);
      return new Promise<void>((release) => window.addEventListener('pagehide', () => release(), { once: true }));
    };
    navigator.locks.request(`${TAB} ${name}`, { signal: AbortSignal.timeout(PATIENCE_MILLIS) }, untilLeft).catch(() => resolve(false));
  });
}
