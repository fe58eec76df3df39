/*
 * Writes a page's metadata into the document's head and can put the app's defaults back.
 * setContentfulEntryMetadata turns an entry and a URL into one metadata object and a route, and
 * setMetadata hands these to a setter for each concern. The description, the links and the
 * structured data are updated in place, whereas the robots and sharing tags are added and stay
 * until removeAddedMetaTags runs. restoreMetadata undoes the lot when the content's description no
 * longer applies.
 */
import { DOCUMENT, inject, Injectable } from '@angular/core';
import type { MetaDefinition } from '@angular/platform-browser';
import { Meta, Title } from '@angular/platform-browser';
import { SharedLinks } from '../config/shared-links';
import type { PageEntry } from './cms-content';
import type { PageMetadata } from './page-metadata';
import { buildPageMetadata, hasMarkup, normalizeRoute, resolveTitle } from './page-metadata';

/** The languages and regions for which a page lists its own address. */
const ALTERNATES = ['en-us', 'x-default'];

/** Describes the page in the document's head, with the metadata of its content. */
@Injectable({ providedIn: 'root' })
export class CmsMetadataService {
  private readonly head = inject(DOCUMENT).head;
  private readonly title = inject(Title);
  private readonly meta = inject(Meta);

  private readonly baseDomain = SharedLinks.BaseFlytavroLink;
  /**
   * The data attribute marks the script written by setSchemaMarkup, so that updating it does not
   * overwrite structured data from elsewhere.
   */
  private readonly schemaMarkupSelector = 'script[type="application/ld+json"][data-cms-schema="true"]';
  private readonly defaultDescription =
    'Search and book flights with Tavro Airways™, manage your trips, check in and keep your boarding pass at hand.';
  /** The tags that this service adds, and later removes. */
  private readonly metaTagList = [
    ...['og:type', 'og:url', 'og:title', 'og:description', 'og:image'].map((key) => `property="${key}"`),
    ...['twitter:card', 'twitter:title', 'twitter:description', 'twitter:image', 'robots'].map((key) => `name="${key}"`),
  ];

  /**
   * The route carries no query or fragment: "/tabs/page/sale?from=home#top" becomes
   * "/tabs/page/sale". If the entry yields no metadata, the head stays as it is.
   */
  setContentfulEntryMetadata(entry: PageEntry | null | undefined, url: string) {
    const route = normalizeRoute(url);
    const metadata = buildPageMetadata(entry, route);
    if (metadata) this.setMetadata(metadata, route);
  }

  /**
   * Setters that find their value blank write nothing, so partial metadata is fine. The order of
   * the calls decides the order of new tags in the head.
   */
  setMetadata(metadata: PageMetadata, route: string) {
    this.setPageTitle(metadata);
    this.setPageDescription(metadata);
    this.setRobotsMetadata(metadata);
    this.setCanonicalLink(metadata, route);
    this.setAlternateLinks(route);
    this.setOpenGraph(metadata, route);
    this.setSchemaMarkup(metadata);
  }

  setPageTitle(metadata: PageMetadata) {
    // The trim only tests for a blank title. Trimming the text and adding the airline's name are
    // left to resolveTitle, which setOpenGraph uses too, so that both show the same title.
    if (metadata.pageTitle?.trim()) this.title.setTitle(resolveTitle(metadata));
  }

  setPageDescription({ pageDescription }: PageMetadata) {
    const content = pageDescription?.trim();
    if (content) this.meta.updateTag({ name: 'description', content });
  }

  setRobotsMetadata({ noIndex, noFollow }: PageMetadata) {
    // Unset flags drop out before joining: noFollow alone gives "nofollow", both give "noindex,
    // nofollow", and neither gives an empty string and therefore no tag.
    const content = [noIndex && 'noindex', noFollow && 'nofollow'].filter(Boolean).join(', ');
    if (content) this.meta.addTag({ name: 'robots', content });
  }

  setCanonicalLink({ canonicalLink }: PageMetadata, route: string) {
    // The editor's address wins if it is not blank. Otherwise the page's own address is used,
    // unless the route is empty, in which case no link is written.
    const href = canonicalLink?.trim() || (route && this.baseDomain + route);
    if (href) this.setLink('link[rel="canonical"]', { rel: 'canonical', href });
  }

  /**
   * Uses the route even where the entry names another canonical address, so the canonical and
   * alternate links may differ.
   */
  setAlternateLinks(route: string) {
    ALTERNATES.forEach((hreflang) => this.setAlternateLink(hreflang, this.baseDomain + route));
  }

  setAlternateLink(hreflang: string, href: string) {
    // The selector includes the language, so each one finds its own link again instead of
    // overwriting the other's.
    this.setLink(`link[rel="alternate"][hreflang="${hreflang}"]`, { rel: 'alternate', hreflang, href });
  }

  setOpenGraph(metadata: PageMetadata, route: string) {
    // Without a title there are no sharing tags at all, even if a description or an image is
    // present.
    if (!metadata.pageTitle?.trim()) return;
    const { imageUrl } = metadata;
    const title = resolveTitle(metadata);
    const description = metadata.pageDescription?.trim();
    // The og keys go into property and the twitter keys into name. metaTagList has to spell them
    // the same way, or removeAddedMetaTags would not find them.
    const tags: MetaDefinition[] = [
      { property: 'og:type', content: 'website' },
      { property: 'og:url', content: this.baseDomain + route },
      { property: 'og:title', content: title },
      { name: 'twitter:card', content: imageUrl ? 'summary_large_image' : 'summary' },
      { name: 'twitter:title', content: title },
    ];
    if (description) tags.push({ property: 'og:description', content: description }, { name: 'twitter:description', content: description });
    if (imageUrl) tags.push({ property: 'og:image', content: imageUrl }, { name: 'twitter:image', content: imageUrl });
    this.meta.addTags(tags);
  }

  setSchemaMarkup({ schemaMarkup }: PageMetadata) {
    if (!hasMarkup(schemaMarkup)) return;
    // A new script gets its type and marker just below, which lets the next call find it by the
    // selector and reuse it.
    const script = this.head.querySelector(this.schemaMarkupSelector) ?? this.append('script');
    script.setAttribute('type', 'application/ld+json');
    script.setAttribute('data-cms-schema', 'true');
    // As text, never as markup, so that a closing tag inside a value has no effect.
    script.textContent = typeof schemaMarkup === 'string' ? schemaMarkup : JSON.stringify(schemaMarkup);
  }

  /** Restores the app's own description. */
  restoreMetadata() {
    this.title.setTitle('Tavro Airways');
    // The description is overwritten rather than removed, which is why metaTagList does not
    // contain it.
    this.meta.updateTag({ name: 'description', content: this.defaultDescription });
    this.removeAddedMetaTags();
    this.removeCanonicalLink();
    this.removeAlternateLinks();
    this.removeAddedScripts();
  }

  removeAddedMetaTags() {
    this.metaTagList.forEach((selector) => this.meta.removeTag(selector));
  }

  removeCanonicalLink() {
    this.head.querySelector('link[rel="canonical"]')?.remove();
  }

  removeAlternateLinks() {
    // Requiring hreflang spares other alternate links, such as those to a feed.
    this.head.querySelectorAll('link[rel="alternate"][hreflang]').forEach((link) => link.remove());
  }

  removeAddedScripts() {
    this.head.querySelectorAll('script[type="application/ld+json"]').forEach((script) => script.remove());
  }

  private setLink(selector: string, attributes: Record<string, string>) {
    // The attributes have to include those named in the selector. Otherwise a link created here
    // would not be found next time, and another would be appended.
    const link = this.head.querySelector(selector) ?? this.append('link');
    Object.entries(attributes).forEach(([name, value]) => link.setAttribute(name, value));
  }

  private append(name: 'link' | 'script') {
    return this.head.appendChild(this.head.ownerDocument.createElement(name));
  }
}
