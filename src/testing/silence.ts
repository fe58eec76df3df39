/** A line on which nothing ever comes back. What was sent is given up as in a browser; the addresses are kept. */
export function silence() {
  const sent: string[] = [];
  vi.stubGlobal('fetch', (url: string, { signal }: RequestInit) => {
    sent.push(url);
    return new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason as Error)));
  });
  return sent;
}
