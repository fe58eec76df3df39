import { environment } from '../../../environments/environment';
import type { BrowserOptions } from './browser-service';
import { parseUrl } from './parse-url';

/** Without "www.". */
export const OWN_DOMAIN = new URL(environment.contacts.webSite).hostname.replace(/^www\./, '');

/** Checks only the host, because a foreign address may contain the airline's domain anywhere else. */
export const isOwnSite = (url: string) => `.${parseUrl(url)?.hostname}`.endsWith(`.${OWN_DOMAIN}`);

/** Adds tags that tell the airline's site who the traveller is and where in the app they came from. */
export function tagOwnSiteLink(url: string, appId: string | null, utmTags: BrowserOptions['utmTags'] = []) {
  const tags = [
    'utm_source=tavro_apps&utm_medium=internal_referral',
    ...(appId ? [`appId=${appId}`] : []),
    ...utmTags.map(({ tag, value }) => `${tag}=${value}`),
  ].join('&');
  // The query must come before the anchor, or the page receives neither.
  const [page = '', anchor] = url.split(/(?=#)/);
  return `${page}${page.includes('?') ? '&' : '?'}${tags}${anchor ?? ''}`;
}
