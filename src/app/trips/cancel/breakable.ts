/** Allows a long name to wrap after special characters, by adding a zero-width space to each of them. */
export const breakable = (name: string) => name.replaceAll(/[^\p{L}\p{N}_\s]/gu, '$&\u200B');
