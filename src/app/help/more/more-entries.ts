import { SAVED_PASSES_ADDRESS } from '../../check-in/saved-passes/saved-passes-address';
import { SharedLinks } from '../../core/config/shared-links';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import {
  MobileBookingRoutes,
  MobileCheckInRoutes,
  MobileFlightStatusRoutes,
  MobileMyTripsRoutes,
  MobileOnboardExperienceRoutes,
  MobileOtherRoutes,
  MobileProfileRoutes,
  MobileSupportRoutes,
} from '../../core/navigation/routes';

/** The facts that decide which entries are shown. */
export interface MoreFacts {
  isOnline: boolean;
  /** Whether a boarding pass is saved on the device. */
  hasBoardingPass: boolean;
  /** Null until this is known. */
  isSignedIn: boolean | null;
  /** Whether points can be bought. */
  buysPoints: boolean;
  /** Whether the app answers questions itself. */
  answersQuestions: boolean;
}

export interface MoreEntry {
  text: string;
  /** The text for screen readers, if it is different. */
  label?: string;
  /** Decides whether the entry is shown. Without this function it always is. */
  when?: (facts: MoreFacts) => boolean;
  /** The name in analytics, if it differs from the text. With an empty name, presses aren't reported. */
  report?: string;
  /** The address of a page in the app. */
  path?: string;
  /** The address of a page on the website. `content` is the tag by which the website recognises the entry. */
  address?: string;
  content?: string;
  /** Shows a dot while the member has benefits to choose. */
  leadsToBenefits?: true;
  /** An action of the page itself. */
  action?: 'logIn' | 'chat';
}

export interface MoreSection {
  heading?: string;
  entries: readonly MoreEntry[];
}

const site = SharedLinks.BaseFlytavroLink;
const online = ({ isOnline }: MoreFacts) => isOnline;

const sections: readonly MoreSection[] = [
  {
    entries: [
      { text: 'Log In or Sign Up', when: ({ isOnline, isSignedIn }) => isOnline && !isSignedIn, action: 'logIn', report: 'log_in' },
      { text: 'Home', when: online, path: MobileOtherRoutes.Home },
      { text: 'Book', when: online, path: MobileBookingRoutes.Base },
      { text: 'My Trips', path: MobileMyTripsRoutes.Base },
      { text: 'Check In', when: online, path: MobileCheckInRoutes.Search },
      { text: 'Flight Status', when: online, path: MobileFlightStatusRoutes.Base },
      { text: 'Boarding Pass', when: ({ hasBoardingPass }) => hasBoardingPass, path: SAVED_PASSES_ADDRESS, report: '' },
    ],
  },
  {
    heading: 'ONBOARD EXPERIENCE',
    entries: [
      { text: 'Inflight WiFi', path: MobileOnboardExperienceRoutes.Base, report: 'Inflight Wifi' },
      { text: 'Onboard Menu', path: MobileOnboardExperienceRoutes.OnboardMenu },
    ],
  },
  {
    heading: 'TAVRY REWARDS®',
    entries: [
      {
        text: 'Rewards Dashboard',
        when: ({ isOnline, isSignedIn }) => isOnline && !!isSignedIn,
        path: MobileProfileRoutes.LoyaltyDashboard,
        report: LOYALTY_REWARD_NAME,
        leadsToBenefits: true,
      },
      { text: 'How Tavry Rewards Works', when: online, address: site + SharedLinks.TavryRewardsInfoLink, content: 'Tavry_Rewards_Info' },
      {
        text: 'Buy TavroPoints',
        when: ({ isOnline, buysPoints }) => isOnline && buysPoints,
        address: site + SharedLinks.PointsStorefrontLink,
        content: 'Buy_TavroPoints',
      },
      {
        text: 'About Tavro Easy® Visa®',
        label: 'About Tavro Easy Visa',
        when: online,
        address: site + SharedLinks.TavroEasyVisa,
        content: 'Tavro_Easy_Visa',
        report: 'Tavro Easy® Visa®',
      },
      {
        text: 'Tavry Rewards® Terms and Conditions',
        when: online,
        address: SharedLinks.TavryRewardsLink,
        report: 'Tavry Rewards Terms and Conditions',
      },
    ],
  },
  {
    heading: 'INFO & FAQS',
    entries: [
      { text: 'Info & FAQs', when: ({ isOnline, answersQuestions }) => isOnline && answersQuestions, path: MobileSupportRoutes.AiFaq },
      {
        text: 'Support FAQs',
        when: ({ isOnline, answersQuestions }) => isOnline && !answersQuestions,
        address: site + SharedLinks.SupportLink,
        content: 'FAQs',
      },
      {
        text: 'Make Flight Changes',
        when: online,
        address: `${site}${SharedLinks.SupportLink}?a=Change-or-Cancel-a-Reservation---id--CEgnl60JTE2fW69hCE-2sQ`,
        content: 'changes_or_cancellations',
      },
      { text: 'Bag Policies', when: online, address: site + SharedLinks.BaggageAndServiceFeesLink, content: 'Baggage_Service_Fees' },
      { text: 'Pet Policy', when: online, address: site + SharedLinks.PetPolicyLink, content: 'Pet_Policy' },
      { text: 'Our Destinations', when: online, address: SharedLinks.DestinationsLink, content: 'Destinations' },
      { text: 'Live Chat', when: online, action: 'chat' },
    ],
  },
];

export const legalEntries: readonly MoreEntry[] = [
  { text: 'Terms of Use', address: site + SharedLinks.TermsOfUseLink, content: 'terms_of_use' },
  { text: 'Privacy Notice', address: SharedLinks.PrivacyPolicyPDF, content: 'privacy_policy', report: 'Privacy Policy' },
];

/** The sections that have at least one entry. */
export const moreSections = (facts: MoreFacts): readonly MoreSection[] =>
  sections
    .map(({ heading, entries }) => ({ heading, entries: entries.filter(({ when }) => !when || when(facts)) }))
    .filter(({ entries }) => entries.length);
