import { parseUrl } from '../../../platform/browser/parse-url';

/** The address for embedding a video, or null if the link isn't certain to be one. */
export function videoAddress(link: string | null | undefined, hosts: readonly string[]): string | null {
  const url = parseUrl(link ?? '');
  const isFilm = url?.protocol === 'https:' && hosts.includes(url.host) && url.pathname.startsWith('/embed/');
  return isFilm ? url.href : null;
}
