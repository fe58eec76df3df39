import { parseUrl } from '../../platform/browser/parse-url';

/** Returns an address that an editor has entered, but only if it is a complete https address. */
export const webLink = (address: string | null | undefined) => (address && parseUrl(address)?.protocol === 'https:' ? address : undefined);

export function openWebLink(address: string | null | undefined) {
  const link = webLink(address);
  if (link) window.open(link, '_blank', 'noopener');
}
