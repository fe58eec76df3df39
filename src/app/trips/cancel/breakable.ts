/** A long name in the parts between which its line may break: after every sign that is neither a letter, a digit nor a blank. */
export const breakable = (name: string): string[] => name.match(/[\p{L}\p{N}_\s]*[^\p{L}\p{N}_\s]|[\p{L}\p{N}_\s]+$/gu) ?? [];
