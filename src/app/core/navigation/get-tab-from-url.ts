import { TabName } from './tab-name';

/** The tabs to look for in a URL, in this order. */
const TABS = [TabName.Home, TabName.MyTrips, TabName.Booking, TabName.Profile, TabName.More];

/** The tab that a page belongs to, by its URL. Trips saved for offline use belong to My Trips. */
export const getTabFromUrl = (url: string): TabName => TABS.find((tab) => url.includes(`/${tab}`)) ?? TabName.Other;
