import { TabName } from './tab-name';
import type { BarTab } from './tabs';
import { BAR_TABS } from './tabs';

/** The tab that a page belongs to, by its URL. Trips saved for offline use belong to My Trips. */
export function getTabFromUrl(url: string): BarTab | TabName.Other {
  const [path = ''] = url.split(/[?#]/);
  return BAR_TABS.find((tab) => path.includes(`/${tab}`)) ?? TabName.Other;
}
