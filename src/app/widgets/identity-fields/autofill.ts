/**
 * The `autocomplete` value of a field. On a page for several people, each person needs a name of their own. Otherwise the browser would
 * fill them all in as the same person.
 */
export function autofillOf(person: string, kind: string) {
  if (person === 'off') return 'off';
  return person ? `section-${person} ${kind}` : kind;
}
