/**
 * Sorts the options of a search. First comes the one whose code was typed, then those whose name begins with the typed text: "US" is also in
 * "Australia", and "India" in "British Indian Ocean Territory".
 */
export function bestMatchFirst<T>(options: readonly T[], term: string, textsOf: (option: T) => { code: string; name: string }) {
  const typed = term.trim().toLowerCase();
  if (!typed) return options;
  const rank = (option: T) => {
    const { code, name } = textsOf(option);
    if (code.toLowerCase() === typed) return 0;
    return name.toLowerCase().startsWith(typed) ? 1 : 2;
  };
  return [...options].sort((one, other) => rank(one) - rank(other));
}
