/** Each under the name by which the flag service's rules know it. Those that call themselves by another's name too stand first. */
const BROWSERS: readonly [string, RegExp][] = [
  ['Microsoft Edge', /Edg(?:e|A|iOS)?\/([\d.]+)/],
  ['Opera', /OPR\/([\d.]+)/],
  ['Samsung Internet for Android', /SamsungBrowser\/([\d.]+)/],
  ['Firefox', /(?:Firefox|FxiOS)\/([\d.]+)/],
  ['Chrome', /(?:Chrome|CriOS)\/([\d.]+)/],
  // An iPhone's web view tells no version.
  ['Safari', /AppleWebKit(?:.*Version\/([\d.]+))?/],
];

/** The browser that a user agent names, or whose engine it runs on. */
export function browserOf(userAgent: string) {
  for (const [name, pattern] of BROWSERS) {
    const found = pattern.exec(userAgent);
    if (found) return { name, version: found[1] ?? '' };
  }
  return { name: '', version: '' };
}
