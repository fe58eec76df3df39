/*
 * Holds the rows of the account menu as plain data, so that a row can be added or reworded without
 * touching the component. Page rows carry a route inside the app, and site rows a full address
 * built from the shared base link.
 */
import { SharedLinks } from '../../core/config/shared-links';
import { MobileProfileRoutes } from '../../core/navigation/routes';

/** A row that opens a page of the account. */
export interface PageRow {
  text: string;
  path: string;
}

/** A row that opens the airline's web site. `content` tells the web site which row was pressed. */
export interface SiteRow {
  text: string;
  address: string;
  content: string;
}

export const accountRows: readonly PageRow[] = [
  { text: 'Personal Details', path: MobileProfileRoutes.PersonalDetails },
  { text: 'Preferences', path: MobileProfileRoutes.Preferences },
  { text: 'Saved Companions', path: MobileProfileRoutes.Companions },
  { text: 'Payment Methods', path: MobileProfileRoutes.PaymentMethods },
  { text: 'Flight Credits', path: MobileProfileRoutes.FlightCredits },
];

/**
 * Kept apart from the account rows because these pages are about the rewards programme. The
 * dashboard's path is also the one that the menu can mark as needing action.
 */
export const memberRows: readonly PageRow[] = [
  { text: 'Rewards Dashboard', path: MobileProfileRoutes.LoyaltyDashboard },
  { text: 'TavroPoint Activity', path: MobileProfileRoutes.TavroPoints },
];

const site = SharedLinks.BaseFlytavroLink;

/**
 * Not part of `rewardsRows`, because the menu adds it only under certain conditions.
 */
export const buyPointsRow: SiteRow = {
  text: 'Buy TavroPoints',
  address: `${site}${SharedLinks.PointsStorefrontLink}`,
  content: 'Buy_TavroPoints',
};

export const rewardsRows: readonly SiteRow[] = [
  { text: 'How Tavry Rewards Works', address: `${site}${SharedLinks.TavryRewardsInfoLink}`, content: 'Tavry_Rewards_Info' },
  { text: 'About Tavro Easy® Visa®', address: `${site}${SharedLinks.TavroEasyVisa}`, content: 'Tavro_Easy_Visa' },
];
