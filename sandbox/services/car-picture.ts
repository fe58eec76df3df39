// Flat drawings of cars from the side, 480 by 240, in the airline's colours.

const cabins: Record<string, string> = {
  small: 'M150 118l34-44q8-10 22-10h84q14 0 24 10l44 44z',
  long: 'M126 118l42-40q10-10 26-10h98q16 0 28 10l48 40z',
  high: 'M112 118l22-58q6-12 22-12h170q16 0 26 12l30 58z',
  open: 'M286 118l-32-42 10-4 44 46z',
};

/**
 * The first value must be a key of the cabins above, and the second paints the body and the
 * cabin's outline. Categories can share a shape and differ in colour only, as ECAR and CCAR do.
 */
const looks: Record<string, [cabin: string, colour: string]> = {
  ECAR: ['small', '#1f74df'],
  CCAR: ['small', '#0c4d9d'],
  ICAR: ['long', '#1f74df'],
  FCAR: ['long', '#02397b'],
  IFAR: ['high', '#1f74df'],
  STAR: ['open', '#ff527b'],
  MVAR: ['high', '#0c4d9d'],
  FFAR: ['high', '#02397b'],
};

const wheel = (x: number) => `<circle cx="${x}" cy="174" r="28" fill="#002859"/><circle cx="${x}" cy="174" r="12" fill="#c1ddff"/>`;

/** The drawing for a category of cars. */
export function carPicture(category: string): string | undefined {
  // The empty list lets an unknown category pass the destructuring, so the caller gets undefined
  // and no exception.
  const [cabin, colour] = looks[category] ?? [];
  if (!cabin) return undefined;
  // Later shapes cover earlier ones, so the wheels come last, over the body. They reach down to
  // 202, onto the shadow centred at 204.
  return (
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 240">' +
    '<ellipse cx="240" cy="204" rx="190" ry="8" fill="#ecf4ff"/>' +
    `<path d="${cabins[cabin]}" fill="#c1ddff" stroke="${colour}" stroke-width="10" stroke-linejoin="round"/>` +
    `<path d="M64 176v-30q0-22 24-26l40-6h236l44 12q18 6 18 24v26z" fill="${colour}"/>` +
    '<path d="M404 134h20v12h-20z" fill="#f9daaf"/>' +
    `${wheel(142)}${wheel(346)}</svg>`
  );
}
