/** Browsers by their names in the flag service's rules. Those whose user agent also contains another browser's name come first. */
const BROWSERS: readonly [string, RegExp][] = [
  ['Microsoft Edge', /Edg(?:e|A|iOS)?\/([\d.]+)/],
  ['Opera', /OPR\/([\d.]+)/],
  ['Samsung Internet for Android', /SamsungBrowser\/([\d.]+)/],
  ['Firefox', /(?:Firefox|FxiOS)\/([\d.]+)/],
  ['Chrome', /(?:Chrome|CriOS)\/([\d.]+)/],
  // An iPhone's web view doesn't include a version.
  ['Safari', /AppleWebKit(?:.*Version\/([\d.]+))?/],
];

/** The browser that a user agent names, or else the one with the same engine. */
export function browserOf(userAgent: string) {
  for (const [name, pattern] of BROWSERS) {
    const found = pattern.exec(userAgent);
    if (found) return { name, version: found[1] ?? '' };
  }
  return { name: '', version: '' };
}
