import { MobileBookingRoutes, MobileMyTripsRoutes, MobileOtherRoutes, MobileProfileRoutes } from './routes';
import { TabName } from './tab-name';

/** The tabs that have a button of their own in the tab bar. */
export type BarTab = Exclude<TabName, TabName.MyTripsOffline | TabName.Other>;

interface Tab {
  label: string;
  /** The path of the button's two pictures, without "-outline.svg" and "-solid.svg". */
  picture: string;
  /** The page with which the tab begins. */
  root: string;
}

const pictures = '/assets/icons/mobile-nav-bar';

/** The tab bar, in the order of its buttons. */
export const TABS: Readonly<Record<BarTab, Tab>> = {
  [TabName.Home]: { label: 'Home', picture: `${pictures}/home`, root: MobileOtherRoutes.Home },
  [TabName.Booking]: { label: 'Book', picture: `${pictures}/airplane-right`, root: MobileBookingRoutes.Base },
  [TabName.MyTrips]: { label: 'My Trips', picture: `${pictures}/boarding-pass`, root: MobileMyTripsRoutes.Base },
  [TabName.Profile]: { label: 'Account', picture: `${pictures}/user-circle`, root: MobileProfileRoutes.Profile },
  [TabName.More]: { label: 'More', picture: `${pictures}/bars-3`, root: '/tabs/more' },
};

export const BAR_TABS = Object.keys(TABS) as BarTab[];
