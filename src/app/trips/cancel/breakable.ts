/** Lets the line of a long name break after every sign that is neither a letter, a digit nor a blank, by a blank without width. */
export const breakable = (name: string) => name.replaceAll(/[^\p{L}\p{N}_\s]/gu, '$&\u200B');
