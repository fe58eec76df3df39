const SHAPES = ['g', 'path', 'rect', 'mask', 'circle'];

/** Whatever names an event, however it is set apart from what stands before it. */
const EVENT_ATTRIBUTE = /[\s"'/]on[a-z]+\s*=/i;
const TAG = /<[^>]*>/g;

/** Numbered names become names of kinds, which styles can tell apart. */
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

/** The drawing inside a route map; empty when it holds anything but plain shapes. It stays a text from outside: who shows it sanitises it. */
export function routeMapMarkup(svg: string): string {
  const [start, end] = [svg.indexOf('<g '), svg.lastIndexOf('</g>')];
  if (start < 0 || end < start) return '';
  const drawing = svg.slice(start, end + '</g>'.length).replace(/id="\S+" /, '');
  const markup = RENAMINGS.reduce((text, [pattern, name]) => text.replace(pattern, name), drawing);
  // Between shapes there is nothing; a ">" inside an attribute leaves a rest there.
  const isWhole = !markup.replace(TAG, '').trim();
  return isWhole && (markup.match(TAG) ?? []).every(isPlain) ? markup : '';
}
