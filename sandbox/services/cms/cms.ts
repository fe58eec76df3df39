import { readFileSync } from 'node:fs';
import type { Call, Field, Service, Wire } from '../../kernel/call';
import { Page, Status } from '../../kernel/call';
import { notePage } from '../page-frame';
import { cardContent } from './card-content';
import { homeContent } from './home-content';
import { landingPages } from './landing-pages';
import { collection } from './model';
import { drawingOf, routeMap } from './pictures';

type Entries = Record<string, Wire[]>;

/** All entries, by the root field that finds one of them by its id. */
function contentOf({ address }: Call): Entries {
  const all: Entries = {};
  for (const part of [cardContent(address), homeContent(address), landingPages(address)] as Entries[])
    for (const [name, entries] of Object.entries(part)) all[name] = [...(all[name] ?? []), ...entries];
  return all;
}

/** Each content type has two root fields: one finds an entry by its id, the other a collection by conditions on its fields. */
function fieldsOf(name: string): [string, Field][] {
  const meets = (entry: Wire, where: Wire = {}) =>
    Object.entries(where as object).every(([field, value]) => value === undefined || entry?.[field] === value);
  return [
    [name, ({ id }, call) => contentOf(call)[name]!.find((entry) => entry?.sys.id === id)],
    [
      `${name}Collection`,
      ({ where, limit }, call) =>
        collection(
          contentOf(call)[name]!.filter((entry) => meets(entry, where)),
          limit,
        ),
    ],
  ];
}

const names = Object.keys(contentOf({ address: '' } as Call));

/** The content service: the editors' texts and pictures. */
export const cms: Service = {
  path: 'cms',
  schema: Object.fromEntries<Field>(names.flatMap(fieldsOf)),
  rest: {
    'GET pictures/:name': ({ params }) => {
      const name = params['name']!.replace(/\.svg$/, '');
      const drawing = name === 'route-map' ? routeMap : drawingOf(name);
      if (!drawing) throw new Status(404, { error: 'Unknown picture.' });
      return new Page(drawing, 'svg', false, { 'Cache-Control': 'max-age=3600' });
    },
    // A film of the picture with the same name.
    'GET films/beach.mp4': () =>
      new Page(readFileSync(new URL('beach.mp4', import.meta.url)), 'mp4', false, { 'Cache-Control': 'max-age=3600' }),
    'GET docs/policies/:name': ({ params }) =>
      new Page(notePage('Tavro Airways', params['name']!, 'Here the airline’s lawyers would have their say.')),
  },
};
