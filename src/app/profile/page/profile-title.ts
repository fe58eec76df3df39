const NAMES: Readonly<Partial<Record<string, string>>> = {
  'account menu': 'account',
  credits: 'flight credits',
  loyalty: 'TavroPoint activity',
  'loyalty dashboard': 'rewards dashboard',
};

/** The title for the bar above an account page, derived from the page's address. */
export function profileTitle(url: string) {
  const [path = ''] = url.split(/[?#]/);
  const name = path.slice(path.lastIndexOf('/') + 1).replaceAll('-', ' ');
  return NAMES[name] ?? name;
}
