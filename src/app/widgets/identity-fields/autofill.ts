/**
 * What a field tells the browser that it may fill in. On a page for several people each has a name there, or all of them would be filled
 * in as the same person.
 */
export function autofillOf(person: string, kind: string) {
  if (person === 'off') return 'off';
  return person ? `section-${person} ${kind}` : kind;
}
