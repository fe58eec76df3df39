/*
 * Holds the entries of the side menu as two fixed lists, one for use with a network and one for
 * use without. SideMenu picks the list by the connection, drops entries that need a saved pass
 * when there is none, and passes the chosen entry to its choose method. There an address is opened
 * through the browser service and a path is navigated to in the app.
 */
import { SAVED_PASSES_ADDRESS } from '../../check-in/saved-passes/saved-passes-address';
import { SharedLinks } from '../../core/config/shared-links';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import {
  MobileBookingRoutes,
  MobileCheckInRoutes,
  MobileFlightStatusRoutes,
  MobileMyTripsRoutes,
  MobileOtherRoutes,
} from '../../core/navigation/routes';
import { NavLinks } from './nav-links';

/**
 * Every entry below sets either path or address. One with neither would do nothing when chosen.
 */
export interface SideMenuItem {
  /**
   * Also part of the analytics event, such as "hamburger_menu:My Trips", so a new wording changes
   * the event's name too.
   */
  text: string;
  /** A page of the app. */
  path?: string;
  /** A page of the web site. */
  address?: string;
  /** Tells the web site which item led there. */
  content?: string;
  /** The section in which the item is highlighted. */
  section?: NavLinks;
  /** Shown only if boarding passes are saved on the device. */
  needsSavedPass?: true;
}

/**
 * Put before links that are relative to the site. The Destinations link is used without it.
 */
const site = SharedLinks.BaseFlytavroLink;

export const onlineItems: readonly SideMenuItem[] = [
  { text: 'Home', path: '/', section: NavLinks.Home },
  { text: 'Check In', path: MobileCheckInRoutes.Search, section: NavLinks.CheckIn },
  { text: 'My Trips', path: MobileMyTripsRoutes.Base, section: NavLinks.MyTrips },
  { text: 'Book', path: MobileBookingRoutes.Base, section: NavLinks.Book },
  { text: 'Flight Status', path: MobileFlightStatusRoutes.Base, section: NavLinks.FlightStatus },
  { text: 'Tavro Easy® Visa®', address: `${site}/page/card-benefits`, content: 'Tavro_Easy_Visa' },
  { text: LOYALTY_REWARD_NAME, path: MobileOtherRoutes.Loyalty },
  { text: 'Info & FAQs', address: `${site}${SharedLinks.SupportLink}`, content: 'FAQs' },
  { text: 'Baggage & Service Fees', address: `${site}${SharedLinks.BaggageAndServiceFeesLink}`, content: 'Baggage_Service_Fees' },
  { text: 'Destinations', address: SharedLinks.DestinationsLink, content: 'Destinations' },
  { text: 'Connect to WiFi', path: NavLinks.OnboardExperience, section: NavLinks.OnboardExperience },
  { text: 'Inflight Experience', address: `${site}${SharedLinks.InflightExperienceLink}` },
];

/**
 * My Trips leads to the offline copy but keeps the section of the online page, since navLinkOf
 * finds "/tabs/my-trips" within "/tabs/my-trips-offline" as well.
 */
export const offlineItems: readonly SideMenuItem[] = [
  { text: 'Connect to Inflight Network', path: NavLinks.OnboardExperience, section: NavLinks.OnboardExperience },
  { text: 'Boarding Pass', path: SAVED_PASSES_ADDRESS, needsSavedPass: true },
  { text: 'My Trips', path: NavLinks.MyTripsOffline, section: NavLinks.MyTrips },
  { text: 'Onboard Menu', path: NavLinks.OnboardMenu },
];
