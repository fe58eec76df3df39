type Texts = readonly (string | null | undefined)[];

/** Whether two guests have told the same. What is missing is the same as what is empty. */
export const isSame = (one: Texts, other: Texts) =>
  Array.from({ length: Math.max(one.length, other.length) }).every((_, i) => (one[i] ?? '') === (other[i] ?? ''));

/** Whether a form may begin with "apply to all guests": not where that would write over what another guest has told. */
export const beginsWithAll = (own: Texts, others: readonly Texts[]) => others.every((other) => !other.some(Boolean) || isSame(own, other));
