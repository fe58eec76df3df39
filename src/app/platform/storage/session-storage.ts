/** What the web view's session holds under a key; a text that can't be read counts as nothing. */
export function readSession<T>(key: string): T | null {
  try {
    return JSON.parse(sessionStorage.getItem(key) ?? 'null') as T | null;
  } catch {
    return null;
  }
}

export const writeSession = (key: string, value: unknown) => sessionStorage.setItem(key, JSON.stringify(value));
