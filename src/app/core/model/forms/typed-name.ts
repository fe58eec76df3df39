/**
 * A name as the airline stores and finds it. Phones type a curly apostrophe and add a space after the words that they suggest. Many keyboards
 * have an accent where others have the apostrophe.
 */
export const typedName = (typed: string) =>
  typed
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/[‘’´ʼʻ]/g, "'");
