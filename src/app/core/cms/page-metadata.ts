import type { PageEntry } from './cms-content';

/** A page's metadata for search engines and link previews. */
export interface PageMetadata {
  /** The route that the metadata was made for. */
  routes: string[];
  pageTitle?: string;
  pageDescription?: string;
  /** Puts the title before the airline's name. */
  titlePositionLeft: boolean;
  /** The title is the entry's own, and is shown without the airline's name. */
  useRawTitle: boolean;
  noIndex: boolean;
  noFollow: boolean;
  canonicalLink?: string;
  imageUrl?: string;
  /** Structured data, as an object or its JSON text. */
  schemaMarkup?: unknown;
}

const SITE_NAME = 'Tavro Airways';

type Fields = Record<string, unknown>;
const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value);
const trimmed = (text: unknown) => (typeof text === 'string' && text.trim()) || undefined;
const trimmedIfText = (value: unknown) => (typeof value === 'string' ? value.trim() : value);

function parse(text: string): unknown {
  try {
    return JSON.parse(text) as unknown;
  } catch {
    return undefined;
  }
}

/** A route is a URL without query and fragment. */
export const normalizeRoute = (url: string) => url.split(/[?#]/, 1)[0]!;

export const generateTitle = (title: string, titlePositionLeft: boolean) =>
  titlePositionLeft ? `${title} | ${SITE_NAME}` : `${SITE_NAME} | ${title}`;

export const resolveTitle = ({ pageTitle = '', useRawTitle, titlePositionLeft }: PageMetadata) =>
  useRawTitle ? pageTitle.trim() : generateTitle(pageTitle.trim(), titlePositionLeft);

export const hasMarkup = (markup: unknown) => !!trimmed(markup) || (isRecord(markup) && Object.keys(markup).length > 0);

/** Collects an entry's metadata about its page; undefined if there is none. */
export function buildPageMetadata(entry: PageEntry | null | undefined, route: string): PageMetadata | undefined {
  if (!entry) return undefined;
  const { seoMetadata: seo, image169, image } = entry;
  const given = trimmedIfText(entry.metaTags);
  const metaTags = typeof given === 'string' ? parse(given) : given;
  const tags = isRecord(metaTags) ? metaTags : {};
  const isStructuredData = '@context' in tags && ('@type' in tags || '@graph' in tags);

  const seoTitle = trimmed(seo?.pageTitle);
  const ownTitle = trimmed(entry.pageTitle) ?? trimmed(tags['title']);
  const metadata: PageMetadata = {
    routes: [route],
    pageTitle: seoTitle ?? ownTitle,
    pageDescription: trimmed(seo?.pageDescription) ?? trimmed(tags['description']),
    titlePositionLeft: seo?.titlePositionLeft ?? true,
    useRawTitle: !seoTitle && !!ownTitle,
    noIndex: seo?.noIndex ?? false,
    noFollow: seo?.noFollow ?? false,
    canonicalLink: trimmed(seo?.canonicalLink),
    imageUrl: trimmed(seo?.image?.url || image169?.url || image?.url)?.replace(/^\/\//, 'https://'),
    schemaMarkup: isStructuredData ? given : trimmedIfText(seo?.schemaMarkup),
  };
  const { pageTitle, pageDescription, canonicalLink, imageUrl, noIndex, noFollow, schemaMarkup } = metadata;
  const saysSomething = pageTitle || pageDescription || canonicalLink || imageUrl || noIndex || noFollow || hasMarkup(schemaMarkup);
  return saysSomething ? metadata : undefined;
}
