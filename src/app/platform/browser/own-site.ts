import { SharedLinks } from '../../core/config/shared-links';
import type { BrowserOptions } from './browser-service';
import { parseUrl } from './parse-url';

const OWN_DOMAIN = new URL(SharedLinks.BaseFlytavroLink).hostname.replace(/^www\./, '');

/** Only the host tells whose page it is: a foreign address may name the airline's domain anywhere else. */
export const isOwnSite = (url: string) => `.${parseUrl(url)?.hostname}`.endsWith(`.${OWN_DOMAIN}`);

/** Tells the airline's site who comes, and from where in the app. */
export function tagOwnSiteLink(url: string, appId: string | null, utmTags: BrowserOptions['utmTags'] = []) {
  const tags = [
    'utm_source=tavro_apps&utm_medium=internal_referral',
    ...(appId ? [`appId=${appId}`] : []),
    ...utmTags.map(({ tag, value }) => `${tag}=${value}`),
  ].join('&');
  // A query stands before the anchor, or the page gets neither.
  const [page = '', anchor] = url.split(/(?=#)/);
  return `${page}${page.includes('?') ? '&' : '?'}${tags}${anchor ?? ''}`;
}
