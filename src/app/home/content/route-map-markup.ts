const SHAPES = ['g', 'path', 'rect', 'mask', 'circle'];

/** Any event attribute, whatever separates it from the text before it. */
const EVENT_ATTRIBUTE = /[\s"'/]on[a-z]+\s*=/i;
const TAG = /<[^>]*>/g;

/** Replaces numbered names by names of kinds, which styles can select. */
const RENAMINGS: readonly (readonly [RegExp, string])[] = [
  ...['label', 'dot', 'routes', 'arrow', 'fill', 'outline'].map((kind) => [new RegExp(`${kind}_\\d+`, 'g'), kind] as const),
  [/(<path[^>]*\bid=")route /g, '$1'],
  [/_\d/g, ''],
  [/(?! new-| newark) +new */g, ''],
  [/id=/g, 'class='],
];

const isPlain = (tag: string) => {
  if (tag.startsWith('</')) return true;
  const [name = ''] = tag.slice(1, -1).split(' ');
  return !EVENT_ATTRIBUTE.test(tag) && SHAPES.includes(name);
};

/**
 * The drawing inside a route map, or an empty string if it contains anything but plain shapes. It is still external markup: sanitise it
 * before showing it.
 */
export function routeMapMarkup(svg: string): string {
  const [start, end] = [svg.indexOf('<g '), svg.lastIndexOf('</g>')];
  if (start < 0 || end < start) return '';
  const drawing = svg.slice(start, end + '</g>'.length).replace(/id="\S+" /, '');
  const markup = RENAMINGS.reduce((text, [pattern, name]) => text.replace(pattern, name), drawing);
  // Only whitespace may remain between the shapes. A ">" inside an attribute leaves some text behind.
  const isWhole = !markup.replace(TAG, '').trim();
  return isWhole && (markup.match(TAG) ?? []).every(isPlain) ? markup : '';
}
