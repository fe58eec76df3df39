const IMAGE = /(!\[.*?\]\()([^)\n]*)(?=\))/g;

/** The CMS leaves the scheme out of its picture URLs. */
const withScheme = (url: string) => (/^https?:\/\//.test(url) ? url : `https://${url.replace(/^\/+/, '')}`);

/** A copy of the entry, with absolute picture URLs in the given Markdown fields. */
export function fixMarkdownImageUrls<T extends object>(fields: readonly (keyof T)[], entry: T): T {
  const copy = structuredClone(entry);
  for (const field of fields) {
    const text = copy[field];
    if (typeof text !== 'string') continue;
    copy[field] = text.replace(IMAGE, (_, start: string, url: string) => start + withScheme(url)) as T[keyof T];
  }
  return copy;
}
