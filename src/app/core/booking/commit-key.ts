/** Identifies a session without revealing its token. */
export function hashNavToken(navToken: string | null | undefined): string {
  const text = navToken ?? '';
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0;
  return Math.abs(hash).toString(36);
}

/** The key that a commit shares with its payment and its status requests. */
export const commitKey = (navToken: string | null | undefined, time: number) => `commit:${hashNavToken(navToken)}:${time}`;

/** When the commit with this key was made, in milliseconds since the epoch. */
export const sentAt = (redisKey: string) => Number(redisKey.split(':')[2]);
