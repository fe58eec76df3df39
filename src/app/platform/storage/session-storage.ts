/** Serves where a browser keeps nothing, because its owner has forbidden it or there is no room left. It goes with the page. */
const memory = new Map<string, string>();

/** What the web view's session holds under a key, as a text. */
export function sessionText(key: string): string | null {
  const kept = memory.get(key);
  if (kept !== undefined) return kept;
  try {
    return sessionStorage.getItem(key);
  } catch {
    return null;
  }
}

export function keepSessionText(key: string, text: string) {
  memory.delete(key);
  try {
    sessionStorage.setItem(key, text);
  } catch {
    memory.set(key, text);
  }
}

export function removeSession(key: string) {
  memory.delete(key);
  try {
    sessionStorage.removeItem(key);
  } catch {
    // Then nothing is there.
  }
}

/** What the web view's session holds under a key; a text that can't be read counts as nothing. */
export function readSession<T>(key: string): T | null {
  try {
    return JSON.parse(sessionText(key) ?? 'null') as T | null;
  } catch {
    return null;
  }
}

export const writeSession = (key: string, value: unknown) => keepSessionText(key, JSON.stringify(value));
