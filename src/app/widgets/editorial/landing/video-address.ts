import { InjectionToken } from '@angular/core';
import { parseUrl } from '../../../platform/browser/parse-url';

/** The hosts whose videos may be embedded in the app. */
export const VIDEO_HOSTS = new InjectionToken<readonly string[]>('The hosts that videos are shown from', {
  providedIn: 'root',
  factory: () => ['www.youtube.com', 'www.youtube-nocookie.com'],
});

/** The address for embedding a video, or null if the link isn't certain to be one. */
export function videoAddress(link: string | null | undefined, hosts: readonly string[]): string | null {
  const url = parseUrl(link ?? '');
  const isFilm = url?.protocol === 'https:' && hosts.includes(url.host) && url.pathname.startsWith('/embed/');
  return isFilm ? url.href : null;
}
