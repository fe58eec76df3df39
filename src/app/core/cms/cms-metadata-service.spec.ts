/*
 * Checks, against the test document's own head, which title, meta tags, links and structured data
 * an entry produces. The local describe function empties the head, runs the service once and reads
 * the result back as short strings, which the tables of cases compare in order. The head is shared
 * between tests, so the hooks save its nodes before a test and put them back afterwards.
 */
import { TestBed } from '@angular/core/testing';
import type { PageEntry } from './cms-content';
import { CmsMetadataService } from './cms-metadata-service';

let own: Node[];
beforeEach(() => {
  own = [...document.head.childNodes];
});
afterEach(() => {
  document.head.replaceChildren(...own);
  document.title = '';
});

/** The tags that the entry adds to an empty head, as "name: value". */
function describe(entry: PageEntry, url = '/tabs/page/sale?from=home#top') {
  // The title is set to a marker after the head is emptied, so a test that still finds "before"
  // knows that the service left the title alone.
  document.head.replaceChildren();
  document.title = 'before';
  TestBed.inject(CmsMetadataService).setContentfulEntryMetadata(entry, url);
  // The first attribute present wins, so the order of names matters. An alternate link has both
  // hreflang and rel and is told as "en-us", while the canonical link has no hreflang and falls
  // through to rel. A script has neither content nor href, so its text is used.
  const valueOf = (element: Element, names: string[]) => names.map((name) => element.getAttribute(name)).find((value) => value !== null);
  const told = [...document.head.querySelectorAll('meta, link, script')].map((element) => {
    const name = valueOf(element, ['property', 'name', 'hreflang', 'rel', 'type']);
    return `${name}: ${valueOf(element, ['content', 'href']) ?? element.textContent}`;
  });
  return { title: document.title, told };
}

const site = 'https://www.tavroairways.example';
const links = [`canonical: ${site}/tabs/page/sale`, `en-us: ${site}/tabs/page/sale`, `x-default: ${site}/tabs/page/sale`];

// The entry's own canonical address replaces only the first link. The alternates keep the page's
// address, without the query and fragment of the URL.
it('describes a page in full', () => {
  const seoMetadata = { pageTitle: ' Sale ', pageDescription: 'Cheap days', noIndex: true, noFollow: true, canonicalLink: 'https://x/y' };
  const { title, told } = describe({ seoMetadata, image169: { url: '//images/sale.png' } });
  expect(title).toBe('Sale | Tavro Airways');
  expect(told).toEqual([
    'description: Cheap days',
    'robots: noindex, nofollow',
    'canonical: https://x/y',
    ...links.slice(1),
    'og:type: website',
    `og:url: ${site}/tabs/page/sale`,
    'og:title: Sale | Tavro Airways',
    'twitter:card: summary_large_image',
    'twitter:title: Sale | Tavro Airways',
    'og:description: Cheap days',
    'twitter:description: Cheap days',
    'og:image: https://images/sale.png',
    'twitter:image: https://images/sale.png',
  ]);
});

// A title from seoMetadata gets the airline's name on one side, but the entry's own title or one
// from its tags stands alone. The entry's own "Sale" also wins over "Other" in the tags.
it.each<[string, PageEntry, string]>([
  ['after the airline’s name', { seoMetadata: { pageTitle: 'Sale', titlePositionLeft: false } }, 'Tavro Airways | Sale'],
  ['without the airline’s name when it is the entry’s own', { pageTitle: 'Sale', metaTags: '{"title":"Other"}' }, 'Sale'],
  ['without the airline’s name when it comes from the tags', { metaTags: ' {"title":" Sale "} ' }, 'Sale'],
  ['not at all from tags that are a list', { metaTags: '[{"title":"Sale"}]', image: { url: '/a.png' } }, 'before'],
  ['not at all from tags that are not JSON', { metaTags: 'title: Sale', image: { url: '/a.png' } }, 'before'],
])('sets the title %s', (_, entry, title) => {
  expect(describe(entry).title).toBe(title);
});

// A blank title and an empty markup object count as no metadata, so not even the links appear.
// With noFollow alone the links do appear, but no sharing tags, as those need a title.
it.each<[string, PageEntry, string[]]>([
  ['nothing for an entry without metadata', { seoMetadata: { pageTitle: ' ', schemaMarkup: {} }, metaTags: '' }, []],
  ['robots and links without a title', { seoMetadata: { noFollow: true } }, ['robots: nofollow', ...links]],
  [
    'the structured data from the tags in preference to any other',
    { metaTags: { '@context': 'https://schema.org', '@type': 'Airline' }, seoMetadata: { schemaMarkup: '{"a":1}' } },
    [...links, 'application/ld+json: {"@context":"https://schema.org","@type":"Airline"}'],
  ],
])('adds %s', (_, entry, expected) => {
  expect(describe(entry).told).toEqual(expected);
});

// Parsed as HTML, the closing tag in this value would end the script and leave an img element
// behind.
it('never turns structured data into elements', () => {
  const schemaMarkup = '{"a":"</script><img src=x>"}';
  expect(describe({ seoMetadata: { schemaMarkup } }).told).toEqual([...links, `application/ld+json: ${schemaMarkup}`]);
  expect(document.head.querySelector('img')).toBeNull();
});

it('replaces title and links on the next page', () => {
  describe({ pageTitle: 'First' });
  // Calls the service directly, because describe would empty the head and hide leftovers. Three
  // links, not six, show that the old ones were reused.
  TestBed.inject(CmsMetadataService).setContentfulEntryMetadata({ pageTitle: 'Second' }, '/next');
  expect(document.title).toBe('Second');
  const hrefs = [...document.head.querySelectorAll('link')].map(({ href }) => href);
  expect(hrefs).toEqual([`${site}/next`, `${site}/next`, `${site}/next`]);
});
