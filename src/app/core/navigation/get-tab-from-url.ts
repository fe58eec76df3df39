import { TabName } from './tab-name';

/** The tabs that an address is tested for, in this order. */
const TABS = [TabName.Home, TabName.MyTrips, TabName.Booking, TabName.Profile, TabName.More];

/** The tab that a page stands in, by its address. The trips kept for offline belong to My Trips. */
export const getTabFromUrl = (url: string): TabName => TABS.find((tab) => url.includes(`/${tab}`)) ?? TabName.Other;
