/** A pseudo-random number from 0 up to 1 that is always the same for the same arguments. */
export function chance(...parts: (string | number)[]): number {
  let hash = 2166136261;
  for (const letter of parts.join('|')) hash = Math.imul(hash ^ letter.charCodeAt(0), 16777619);
  // Similar texts have similar hashes, so this mixes the bits well.
  hash = Math.imul(hash ^ (hash >>> 16), 2246822507);
  hash = Math.imul(hash ^ (hash >>> 13), 3266489909);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

export const between = (low: number, high: number, ...parts: (string | number)[]) => low + chance(...parts) * (high - low);
