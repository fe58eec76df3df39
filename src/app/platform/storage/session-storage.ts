/** Used if the browser stores nothing, because its owner has forbidden it or there is no space left. It is lost with the page. */
const memory = new Map<string, string>();

/** The text stored under a key in the web view's session. */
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
    // Then there is nothing to remove.
  }
}

export function sessionKeys(): string[] {
  try {
    return [...memory.keys(), ...Object.keys(sessionStorage)];
  } catch {
    return [...memory.keys()];
  }
}

/** The value stored under a key in the web view's session, or null if it is missing or unreadable. */
export function readSession<T>(key: string): T | null {
  try {
    return JSON.parse(sessionText(key) ?? 'null') as T | null;
  } catch {
    return null;
  }
}

export const writeSession = (key: string, value: unknown) => keepSessionText(key, JSON.stringify(value));
