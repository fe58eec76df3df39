/** A name as the airline stores and finds it. Phones type a curly apostrophe and add a space after the words that they suggest. */
export const typedName = (typed: string) => typed.trim().replace(/[‘’]/g, "'");
