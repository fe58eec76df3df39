/** Makes every request wait forever. Requests can be aborted as in a browser. Returns the list of requested URLs. */
export function silence() {
  const sent: string[] = [];
  vi.stubGlobal('fetch', (url: string, { signal }: RequestInit) => {
    sent.push(url);
    return new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason as Error)));
  });
  return sent;
}
