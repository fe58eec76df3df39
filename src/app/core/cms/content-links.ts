import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { BrowserOptions } from '../../platform/browser/browser-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { parseUrl } from '../../platform/browser/parse-url';

type UtmTags = NonNullable<BrowserOptions['utmTags']>;

/** A placeholder for parsing a path. Nothing is ever sent to it. */
const NOWHERE = 'https://app.invalid';

/** A path with the tags added to the end of its query. */
export function appendUtmTags(link: string, tags: UtmTags) {
  if (!tags.length) return link;
  const url = new URL(link, NOWHERE);
  for (const { tag, value } of tags) url.searchParams.append(tag, value);
  return url.pathname + url.search + url.hash;
}

/** Opens the editors' links: a path is a page of the app, a URL a page on the web. Anything else is ignored. */
@Injectable({ providedIn: 'root' })
export class ContentLinks {
  private readonly router = inject(Router);
  private readonly browser = inject(BrowserService);

  open(link: string | null | undefined, utmTags: UtmTags = []) {
    if (!link) return;
    if (/^\/(?![/\\])/.test(link)) return void this.router.navigateByUrl(`/tabs${appendUtmTags(link, utmTags)}`);
    const address = link.startsWith('//') ? `https:${link}` : link;
    if (/^https?:$/.test(parseUrl(address)?.protocol ?? '')) void this.browser.openPage(address, { utmTags });
  }
}
