import { typedName } from './typed-name';

it.each([
  ['O’Hara ', "O'Hara"],
  ['O´Hara', "O'Hara"],
  [' Mary  Ann', 'Mary Ann'],
  ['Zoë-Marie', 'Zoë-Marie'],
])('reads the typed name "%s" as "%s"', (typed, name) => {
  expect(typedName(typed)).toBe(name);
});
