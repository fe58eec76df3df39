type Texts = readonly (string | null | undefined)[];

/** Whether two guests have entered the same details. Missing and empty values count as equal. */
export const areSameTexts = (one: Texts, other: Texts) =>
  Array.from({ length: Math.max(one.length, other.length) }).every((_, i) => (one[i] ?? '') === (other[i] ?? ''));

/** Whether a form may start with "apply to all guests" ticked. It may not if that would overwrite another guest's details. */
export const beginsWithAll = (own: Texts, others: readonly Texts[]) =>
  others.every((other) => !other.some(Boolean) || areSameTexts(own, other));
