/** The parts of an address, or null if the text isn't one. A relative address needs the page that it is on. */
export function parseUrl(text: string, page?: string): URL | null {
  try {
    return new URL(text, page);
  } catch {
    return null;
  }
}
