/** Names a session without giving its token away. */
export function hashNavToken(navToken: string | null | undefined): string {
  const text = navToken ?? '';
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0;
  return Math.abs(hash).toString(36);
}

/** Under this key a commit is paid, sent and asked about. */
export const commitKey = (navToken: string | null | undefined, time: number) => `commit:${hashNavToken(navToken)}:${time}`;
