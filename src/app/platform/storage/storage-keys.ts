// Keys of what the app stores on the device and in the web view. One version reads what another has written, so a key's value never changes,
// and isn't reused when nothing reads it any more. Where both enums have the same value, they share the entry. A key that only one service
// uses may be in that service instead of an enum, but `STORED` at the end has them all.

import { HotelStorageKey } from '../../core/model/hotels/hotel-search';

export enum StorageKey {
  PreviousUrl = 'previousUrl',
  PreviousRoute = 'previousRoute',
  SelectedCompanions = 'selectedCompanions',
  TickedInfants = 'tickedLapInfants',
  AvailabilityRequest = 'availabilityRequest',
  PastSearches = 'pastSearches',
  EditMode = 'editMode',
  BookingInProgress = 'bookingInProgress',
  EditDestinationStation = 'edtDestinationStation',
  PassengerForms = 'passengerForms',
  ContactForm = 'bookingContactForm',
  PrimaryContact = 'bookingPrimaryContact',
  /** The guests' forms as they were before the traveller changed them. Missing if everything is saved. */
  GuestsBeforeChange = 'guestsBeforeChange',
  /** The ids of the contacts that were saved from the guests' forms of this trip. */
  SavedForTrip = 'savedForTrip',
  BookingTimer = 'bookingExpiry',
  Newsletter = 'newsletter',
  AdjustJourneyConfig = 'adjustJourneyConfig',
  ChangeSettlement = 'changeSettlement',
  PendingChanges = 'pendingChanges',
  PendingCommit = 'pendingCommit',
  EarlierCommits = 'earlierCommits',
  SocialHandoff = 'tavro-social-auth-handoff',
  ExtrasLeft = 'extrasLeft',
  CardApplication = 'cardApplication',
  WalletCard = 'walletCard',
  PlanCard = 'planCard',
  CommittedTrip = 'committedTrip',
  RefundedJourneys = 'refundedJourneys',
  CheckInTrip = 'checkInTrip',
  LastNames = 'lastNames',
  ExternalReferral = 'externalReferral',
  InboundBundle = 'InboundBundle',
  OutboundBundle = 'OutboundBundle',
  NewBundle = 'NewBundle',
  OldJourneyBundlePrice = 'OldJourneyBundlePrice',
  NewJourneyBundlePrice = 'NewBundlePrice',
  ReimburseConfig = 'reimburseConfig',
  TravelProContactForm = 'travelProContactForm',
  SellWifi = 'SellWifi',
  WifiBookingLookup = 'wifiBookingLookup',
  TotalPointsEarned = 'totalPointsEarned',
  TotalPointsEarnedMap = 'totalPointsEarnedMap',
  PointsBreakdown = 'pointsBreakdown',
  OvercapacityConfig = 'overcapacityConfig',
  PaymentReferrer = 'paymentReferrer',
  AppliedPromoCode = 'appliedPromoCode',
  /** The points and flight credits that the traveller wants to use for a new trip. */
  AppliedRewards = 'appliedRewards',
  GovtApprovalRequired = 'govtApprovalRequired',
  CardholderOriginalBaseFarePoints = 'cardholderOriginalBaseFarePoints',
  CardholderOriginalBundlePoints = 'cardholderOriginalBundlePoints',
  CardholderOriginalOutboundBaseFarePoints = 'cardholderOriginalOutboundBaseFarePoints',
  CardholderOriginalInboundBaseFarePoints = 'cardholderOriginalInboundBaseFarePoints',
  CardholderOriginalOutboundBundlePoints = 'cardholderOriginalOutboundBundlePoints',
  CardholderOriginalInboundBundlePoints = 'cardholderOriginalInboundBundlePoints',
}

export enum AppStorageKey {
  PreviousUrl = 'previousUrl',
  PreviousRoute = 'previousRoute',
  GuestCompanionCounts = 'guestCompanionCounts',
  AvailabilityRequest = 'availabilityRequest',
  InfantCount = 'infantCount',
  PassengerForms = 'passengerForms',
  ContactForm = 'bookingContactForm',
  BookingTimer = 'bookingTimer',
  AdjustingJourneyIsOutbound = 'outbound',
  NewJourney = 'newJourney',
  OldJourney = 'oldJourney',
  BoardingPassCache = 'boardingPassCache',
  PendingChanges = 'pendingChanges',
  ExternalReferral = 'externalReferral',
  AdjustJourneyTotal = 'adjustJourneyTotal',
  PrimaryContact = 'bookingPrimaryContact',
  TcCancelData = 'tcCancelData',
  TcOrderTrip = 'tcOrderTrip',
  TcCarOfChange = 'tcCarOfChange',
  ScAcknowledgeData = 'scAcknowledgeData',
  CanceledJourney = 'canceledJourney',
  AppReviewPrompt = 'appReviewPrompt',
  FeatureFlagId = 'feature_flag_id',
  OutboundFlightKey = 'OUTBOUND_FLIGHT',
  InboundFlightKey = 'INBOUND_FLIGHT',
  OutboundBundleKey = 'OUTBOUND_BUNDLE',
  InboundBundleKey = 'INBOUND_BUNDLE',
  /** The outbound fare at the price for which the traveller chose it. */
  OutboundAgreedFare = 'OUTBOUND_AGREED_FARE',
  SuccessJourneys = 'successJourneys',
  CancelationNoRefund = 'cancelationNoRefund',
  TravelAgentNumber = 'travelAgentNumber',
  LastOnline = 'lastOnline',
  NotificationPrompted = 'notificationPrompted',
  /** The recent searches for flight status. */
  RecentSearches = 'recentSearches',
  NextTripCache = 'nextTripCache',
  SkinnyBanner = 'skinnyBanner',
  /** The customer number of the member who was last signed in, until they log out. */
  LastMember = 'lastMember',
}

/** Begins the key of every offline copy. */
export const CACHE_PREFIX = '_cache_';

/** The keys of offline copies of trips. The item's own id is added to a prefix. */
export enum MyTripsCacheKey {
  MyTripsCache = 'my-trips-cache',
  MyTripsBookingPrefix = 'my-trips-booking-cache-',
  MyTripsFlightStatusPrefix = 'my-trips-flight-status-cache-',
  MyTripsHotelPrefix = 'my-trips-hotel-cache-',
  MyTripsStationPrefix = 'my-trips-station-cache-',
}

/** Where a value is kept. */
type Place =
  /** On the device. In a browser, all tabs share it. */
  | 'device'
  /** On a phone on the device, in a browser only in the tab (`isGoneWithTab`). */
  | 'tab'
  /** On the device, and in a browser's tab too, whose value counts there. */
  | 'device and tab'
  /** In the web view's session, which ends with the tab or with the phone's app. */
  | 'session'
  /** In the session, and on a phone also on the device, because the phone may close the app in the meantime. */
  | 'session and phone'
  /** Nothing stores it any more. */
  | 'unused';

/** The events that remove values of many services at once. */
export type Removal =
  /** The app finds that nobody is signed in. */
  | 'no login'
  /** A login ends, even if only because it was refused. */
  | 'login end'
  /** The member logs out, which ends the login too. */
  | 'log-out'
  /** Somebody other than the last member signs in. This ends the last member's login too. */
  | 'other member'
  /** The reservation system's session ends. */
  | 'session end'
  /** A new trip is booked, discarded or followed by another one (`NewTrip.end`). Dropping its booking doesn't end it. */
  | 'new trip end'
  /** A booked trip is loaded into the session for a new task, without what an earlier one has left unsaved (`BookingVisits`). */
  | 'booking visit'
  /** The tab turns out to be a copy of another one. The copy also loses its session, but keeps what was entered. */
  | 'copied tab';

interface Stored {
  in: Place;
  /** Apart from these events, the service that stores a value removes it once nobody needs it. */
  until?: readonly Removal[];
}

/**
 * Everything that the app stores, apart from the tokens of a login (`SecureTokenStore`): where it is kept, and which events remove it. The
 * type check refuses all other keys. When you add one, think of the next person who uses the phone or the browser.
 */
export const STORED = {
  // The search, and the trip that is being chosen
  [StorageKey.PastSearches]: { in: 'device', until: ['log-out', 'other member'] },
  [AppStorageKey.AvailabilityRequest]: { in: 'tab', until: ['log-out', 'other member'] },
  // Contains only flights and numbers of guests, and whoever signs in next may have entered them before the login.
  searchDraft: { in: 'session', until: ['log-out', 'new trip end'] },
  flexibleDates: { in: 'session', until: ['log-out'] },
  [AppStorageKey.InfantCount]: { in: 'tab' },
  [AppStorageKey.ExternalReferral]: { in: 'device' },
  [AppStorageKey.OutboundFlightKey]: { in: 'tab', until: ['log-out', 'other member'] },
  [AppStorageKey.OutboundBundleKey]: { in: 'tab' },
  [AppStorageKey.OutboundAgreedFare]: { in: 'tab', until: ['log-out', 'other member'] },
  [AppStorageKey.InboundFlightKey]: { in: 'tab' },
  [AppStorageKey.InboundBundleKey]: { in: 'tab' },
  // Contains only flights, and whoever signs in next may have chosen them before the login.
  tripBeingChosen: { in: 'session', until: ['log-out'] },
  loginOfTrip: { in: 'session' },
  [StorageKey.GovtApprovalRequired]: { in: 'tab' },
  [StorageKey.CardholderOriginalBaseFarePoints]: { in: 'tab' },
  [StorageKey.CardholderOriginalBundlePoints]: { in: 'tab' },
  [StorageKey.CardholderOriginalOutboundBaseFarePoints]: { in: 'tab' },
  [StorageKey.CardholderOriginalInboundBaseFarePoints]: { in: 'tab' },
  [StorageKey.CardholderOriginalOutboundBundlePoints]: { in: 'tab' },
  [StorageKey.CardholderOriginalInboundBundlePoints]: { in: 'tab' },

  // What travellers enter for a new trip. It survives a reload, a pause, other flights and a look at a booked trip.
  [StorageKey.SelectedCompanions]: { in: 'session', until: ['new trip end'] },
  [StorageKey.TickedInfants]: { in: 'session', until: ['new trip end'] },
  [StorageKey.PassengerForms]: { in: 'session', until: ['new trip end'] },
  [StorageKey.ContactForm]: { in: 'session', until: ['new trip end'] },
  [StorageKey.PrimaryContact]: { in: 'session', until: ['new trip end'] },
  [StorageKey.GuestsBeforeChange]: { in: 'session', until: ['new trip end'] },
  [StorageKey.SavedForTrip]: { in: 'session', until: ['new trip end'] },
  [StorageKey.AppliedPromoCode]: { in: 'session', until: ['new trip end'] },
  [StorageKey.AppliedRewards]: { in: 'session', until: ['new trip end'] },

  // The booking in hand
  tavroSession: { in: 'session', until: ['session end'] },
  hasBookingInState: { in: 'session', until: ['session end'] },
  recordLocatorInState: { in: 'session', until: ['session end'] },
  // The app reads it, but never stores it.
  [AppStorageKey.TravelAgentNumber]: { in: 'session', until: ['session end'] },
  isTravelPro: { in: 'session' },
  [HotelStorageKey.SELECTED_HOTEL]: { in: 'tab', until: ['log-out', 'other member', 'copied tab'] },
  [AppStorageKey.TcOrderTrip]: { in: 'session', until: ['log-out', 'other member', 'booking visit'] },
  formerGuests: { in: 'session', until: ['new trip end'] },
  pressedPlaces: { in: 'session', until: ['session end', 'new trip end'] },
  returnSwitchesOff: { in: 'session', until: ['session end', 'new trip end'] },
  [StorageKey.TotalPointsEarned]: { in: 'tab' },
  [StorageKey.TotalPointsEarnedMap]: { in: 'tab' },
  [StorageKey.PointsBreakdown]: { in: 'tab' },
  unfinishedSave: { in: 'session' },
  codeOfBookedTrip: { in: 'session', until: ['session end'] },
  codeBeforeLogin: { in: 'session', until: ['session end', 'new trip end'] },
  // The countdowns, which `TimerService` stops and removes.
  bookingExpiration: { in: 'session' },
  sessionExtensionTimer: { in: 'session' },
  hotelSessionTimer: { in: 'session' },

  // Payment
  [StorageKey.WalletCard]: { in: 'session', until: ['session end'] },
  [StorageKey.PlanCard]: { in: 'session', until: ['session end'] },
  [StorageKey.ExtrasLeft]: { in: 'session', until: ['session end'] },
  [StorageKey.CardApplication]: { in: 'session' },
  // What the bank would grant the member.
  CHECKOUT_OFFER: { in: 'device', until: ['login end'] },
  // After a log-out, the member who sent them still hears of their outcome (`leaveCommitsTo`). The tab that was copied asks for its own.
  [StorageKey.PendingCommit]: { in: 'session and phone', until: ['copied tab'] },
  [StorageKey.EarlierCommits]: { in: 'session and phone', until: ['copied tab'] },
  [StorageKey.ChangeSettlement]: { in: 'session and phone' },
  [StorageKey.CommittedTrip]: { in: 'session', until: ['log-out', 'other member'] },
  [AppStorageKey.AdjustJourneyTotal]: { in: 'device' },
  [AppStorageKey.AppReviewPrompt]: { in: 'device' },

  // Booked trips. Whatever opens one again or names its guests is removed at the end of every login.
  [CACHE_PREFIX]: { in: 'tab', until: ['login end'] },
  [AppStorageKey.BoardingPassCache]: { in: 'tab', until: ['log-out'] },
  [AppStorageKey.NextTripCache]: { in: 'device', until: ['no login'] },
  [AppStorageKey.ScAcknowledgeData]: { in: 'tab', until: ['no login'] },
  [StorageKey.CheckInTrip]: { in: 'session', until: ['login end'] },
  [StorageKey.LastNames]: { in: 'session', until: ['login end'] },
  [StorageKey.AdjustJourneyConfig]: { in: 'session', until: ['login end'] },
  [StorageKey.OvercapacityConfig]: { in: 'session', until: ['login end'] },
  [StorageKey.WifiBookingLookup]: { in: 'session', until: ['login end'] },
  [AppStorageKey.TcCancelData]: { in: 'session', until: ['login end', 'booking visit'] },
  [AppStorageKey.TcCarOfChange]: { in: 'session', until: ['login end'] },
  [StorageKey.SellWifi]: { in: 'device' },
  [AppStorageKey.RecentSearches]: { in: 'device', until: ['log-out', 'other member'] },

  // The member and the login
  [AppStorageKey.LastMember]: { in: 'device and tab', until: ['log-out'] },
  hasMemberTraces: { in: 'session and phone', until: ['login end'] },
  'tavro-has-login': { in: 'session' },
  'tavro-login-has-failed': { in: 'session' },
  loginReturn: { in: 'session', until: ['log-out'] },
  // Survives the log-out, because the airline would go on sending the member's notifications to this phone.
  hasFormerMessagingToken: { in: 'session and phone' },
  [StorageKey.SocialHandoff]: { in: 'session and phone' },
  selectBenefitsReminderShown: { in: 'session' },
  'gladly-ai-search:state': { in: 'session', until: ['login end'] },

  // The app itself
  // The app reads it, but never stores it.
  [StorageKey.PreviousUrl]: { in: 'device' },
  // An address may identify a trip.
  [StorageKey.PreviousRoute]: { in: 'device', until: ['login end'] },
  installed: { in: 'device' },
  primaryResources: { in: 'device' },
  [AppStorageKey.FeatureFlagId]: { in: 'device' },
  gbStickyBuckets__: { in: 'device' },
  [AppStorageKey.SkinnyBanner]: { in: 'device' },
  dismissedSkinnyBanner: { in: 'session' },
  [AppStorageKey.LastOnline]: { in: 'device' },
  [AppStorageKey.NotificationPrompted]: { in: 'device' },
  'tavro-unread-messages': { in: 'session' },
  'tavro-height-': { in: 'session' },
  tavroTab: { in: 'session' },
  airlineAhead: { in: 'session' },
  wifi_check: { in: 'session' },
  wifi_ad_portal: { in: 'session' },

  [StorageKey.EditMode]: { in: 'unused' },
  [StorageKey.BookingInProgress]: { in: 'unused' },
  [StorageKey.EditDestinationStation]: { in: 'unused' },
  [StorageKey.BookingTimer]: { in: 'unused' },
  [StorageKey.Newsletter]: { in: 'unused' },
  [StorageKey.PendingChanges]: { in: 'unused' },
  [StorageKey.RefundedJourneys]: { in: 'unused' },
  [StorageKey.InboundBundle]: { in: 'unused' },
  [StorageKey.OutboundBundle]: { in: 'unused' },
  [StorageKey.NewBundle]: { in: 'unused' },
  [StorageKey.OldJourneyBundlePrice]: { in: 'unused' },
  [StorageKey.NewJourneyBundlePrice]: { in: 'unused' },
  [StorageKey.ReimburseConfig]: { in: 'unused' },
  [StorageKey.TravelProContactForm]: { in: 'unused' },
  [StorageKey.PaymentReferrer]: { in: 'unused' },
  [AppStorageKey.GuestCompanionCounts]: { in: 'unused' },
  [AppStorageKey.BookingTimer]: { in: 'unused' },
  [AppStorageKey.AdjustingJourneyIsOutbound]: { in: 'unused' },
  [AppStorageKey.NewJourney]: { in: 'unused' },
  [AppStorageKey.OldJourney]: { in: 'unused' },
  [AppStorageKey.CanceledJourney]: { in: 'unused' },
  [AppStorageKey.SuccessJourneys]: { in: 'unused' },
  [AppStorageKey.CancelationNoRefund]: { in: 'unused' },
} as const satisfies Record<string, Stored> & Record<`${StorageKey | AppStorageKey | HotelStorageKey}`, Stored>;

/** The services that use these add an end of their own. */
const PREFIXES = [CACHE_PREFIX, AppStorageKey.AppReviewPrompt, 'gbStickyBuckets__', 'tavro-height-'] as const;

type Table = typeof STORED;
type KeyIn<P extends Place> = {
  [Key in keyof Table]: Table[Key]['in'] extends P ? `${Key}${Key extends (typeof PREFIXES)[number] ? string : ''}` : never;
}[keyof Table];

/** The keys that `StorageService` accepts. */
export type DeviceKey = KeyIn<'device' | 'tab' | 'device and tab'>;
/** The keys that `writeSession` accepts. */
export type SessionKey = KeyIn<'session' | 'session and phone'>;

const rows: Partial<Record<string, Stored>> = STORED;
const keys = Object.keys(STORED) as (keyof Table)[];

/** Where the value of a key is kept. */
export const placeOf = (key: string) => rows[PREFIXES.find((prefix) => key.startsWith(prefix)) ?? key]?.in;

export const keysIn = <P extends Place>(place: P) => keys.filter((key) => STORED[key].in === place) as KeyIn<P>[];

/** The keys of the values that the event removes. */
export const keysUntil = (event: Removal) => keys.filter((key) => rows[key]?.until?.includes(event));
