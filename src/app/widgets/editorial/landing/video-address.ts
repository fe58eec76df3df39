import { InjectionToken } from '@angular/core';
import { parseUrl } from '../../../platform/browser/parse-url';

/** The hosts of the video service whose pages may stand inside the app's own. */
export const VIDEO_HOSTS = new InjectionToken<readonly string[]>('The hosts that videos are shown from', {
  providedIn: 'root',
  factory: () => ['www.youtube.com', 'www.youtube-nocookie.com'],
});

/** The address of a film to be shown in a frame; null for everything that isn't surely one. */
export function videoAddress(link: string | null | undefined, hosts: readonly string[]): string | null {
  const url = parseUrl(link ?? '');
  const isFilm = url?.protocol === 'https:' && hosts.includes(url.host) && url.pathname.startsWith('/embed/');
  return isFilm ? url.href : null;
}
