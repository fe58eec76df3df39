// The URLs of the app's pages. Other code compares URLs with them, so change a value only together with its route.

export enum MobileProfileRoutes {
  Profile = '/tabs/profile',
  /**
   * `navigateToTabRoot` flags the Profile tab and then opens this page. It lies below
   * `/tabs/profile`, so the end of that navigation removes the flag again.
   */
  AccountMenu = '/tabs/profile/account-menu',
  PersonalDetails = '/tabs/profile/personal-details',
  Companions = '/tabs/profile/companions',
  PaymentMethods = '/tabs/profile/payment-methods',
  Preferences = '/tabs/profile/preferences',
  FlightCredits = '/tabs/profile/credits',
  TavroPoints = '/tabs/profile/loyalty',
  LoyaltyDashboard = '/tabs/profile/loyalty-dashboard',
}

export enum AdjustJourneyRoutes {
  Outbound = '/tabs/my-trips/trip/adjust-journey/outbound',
  Return = '/tabs/my-trips/trip/adjust-journey/return',
  NewFlights = '/tabs/my-trips/trip/adjust-journey/new-flights',
  Bags = '/tabs/my-trips/trip/adjust-journey/bags',
  Seats = '/tabs/my-trips/trip/adjust-journey/seats',
  Extras = '/tabs/my-trips/trip/adjust-journey/extras',
  Summary = '/tabs/my-trips/trip/adjust-journey/summary',
  Payment = '/tabs/my-trips/trip/adjust-journey/payment',
  Success = '/tabs/my-trips/trip/adjust-journey/success',
  SelectFlights = '/tabs/my-trips/trip/adjust-journey/select-flights',
}

export enum MobileBookingRoutes {
  /**
   * Root of the Booking tab. `TabsService` counts a URL as within it only if `/`, `?`, `#` or
   * nothing follows, so `/tabs/booking-terms` is outside.
   */
  Base = '/tabs/booking',
  FlexibleSearch = '/tabs/booking/flexible-search',
  Outbound = '/tabs/booking/availability/outbound',
  Return = '/tabs/booking/availability/return',
  /**
   * Continues `Outbound`, so code that tells the two pages apart by prefix has to test for this
   * longer path first.
   */
  OutboundBundle = '/tabs/booking/availability/outbound/bundle',
  ReturnBundle = '/tabs/booking/availability/return/bundle',
  Passengers = '/tabs/booking/passengers',
  Seats = '/tabs/booking/seats',
  Bags = '/tabs/booking/bags',
  Extras = '/tabs/booking/extras',
  Hotels = '/tabs/booking/hotels',
  Payment = '/tabs/booking/payment',
  Success = '/tabs/booking/success',
}

/**
 * No value here has the name of a bar tab after a slash, so `getTabFromUrl` answers `Other` for
 * these pages.
 */
export enum MobileCheckInRoutes {
  Bags = '/tabs/check-in/bags',
  Seats = '/tabs/check-in/seats',
  Summary = '/tabs/check-in/summary',
  Payment = '/tabs/check-in/payment',
  Search = '/tabs/check-in/search',
  GuestInfo = '/tabs/check-in/guest-info',
  Acknowledge = '/tabs/check-in/acknowledge',
  BoardingPasses = '/tabs/check-in/boarding-passes',
  AtCounter = '/tabs/check-in/at-counter',
  BidCompensation = '/tabs/check-in/bid-compensation',
  BidFlightSelect = '/tabs/check-in/bid-flight-select',
  BidConfirm = '/tabs/check-in/bid-confirm',
  BidSuccess = '/tabs/check-in/bid-success',
}

export enum MobileMyTripsRoutes {
  /**
   * `savedCopyOf` compares this with the whole path: `/tabs/my-trips?x=1` becomes
   * `/tabs/my-trips-offline?x=1`, while deeper pages don't match.
   */
  Base = '/tabs/my-trips',
  Booking = '/tabs/my-trips/trip',
  /**
   * `getOnlineRoute` swaps this for `Base`, which serves trips as well:
   * `/tabs/my-trips-offline/trip/ABC123` becomes `/tabs/my-trips/trip/ABC123`.
   */
  OfflineBase = '/tabs/my-trips-offline',
  OfflineBooking = '/tabs/my-trips-offline/trip',
}

/**
 * `savedCopyOf` takes the part after `/trip/`, here `modify`, for a possible code and needs
 * `flowOf` to tell the difference.
 */
export enum MobileModifyRoutes {
  Bags = '/tabs/my-trips/trip/modify/bags',
  Seats = '/tabs/my-trips/trip/modify/seats',
  Extras = '/tabs/my-trips/trip/modify/extras',
  Assistance = '/tabs/my-trips/trip/modify/assistance',
  Summary = '/tabs/my-trips/trip/modify/summary',
  Payment = '/tabs/my-trips/trip/modify/payment',
  Success = '/tabs/my-trips/trip/modify/success',
}

export enum MobileCancelRoutes {
  SelectFlights = '/tabs/my-trips/trip/cancel/select-flights',
  NewFlights = '/tabs/my-trips/trip/cancel/new-flights',
  Success = '/tabs/my-trips/trip/cancel/success',
}

export enum MobileReimburseRoutes {
  SelectFlights = '/tabs/my-trips/trip/reimburse/select-flights',
  NewFlights = '/tabs/my-trips/trip/reimburse/new-flights',
  Success = '/tabs/my-trips/trip/reimburse/success',
}

/**
 * The hyphen in `acknowledge-changes` already fails the pattern for a trip's code, so
 * `savedCopyOf` doesn't get as far as `flowOf`.
 */
export enum MobileAcknowledgeChangesRoutes {
  Extras = '/tabs/my-trips/trip/acknowledge-changes/extras',
  Summary = '/tabs/my-trips/trip/acknowledge-changes/summary',
  Payment = '/tabs/my-trips/trip/acknowledge-changes/payment',
  Success = '/tabs/my-trips/trip/acknowledge-changes/success',
}

export enum MobileOnboardExperienceRoutes {
  WifiInfo = '/tabs/wifi-info',
  Base = '/tabs/onboard-experience',
  Search = '/tabs/onboard-experience/search',
  FlightMap = '/tabs/onboard-experience/flight-map',
  Success = '/tabs/onboard-experience/success',
  Payment = '/tabs/onboard-experience/payment',
  OnboardMenu = '/tabs/onboard-experience/onboard-menu',
}

export enum MobileFlightStatusRoutes {
  Base = '/tabs/flight-status',
  Details = '/tabs/flight-status/details',
}

export enum MobileOtherRoutes {
  /**
   * Also where `getOnlineRoute` leads from the offline page if the history entry names no replaced
   * page.
   */
  Home = '/tabs/home',
  Loyalty = '/tabs/loyalty',
  /**
   * `getOnlineRoute` recognises the offline page by this beginning, which `/tabs/my-trips-offline`
   * doesn't share.
   */
  Offline = '/tabs/offline',
  SelectBenefits = '/tabs/select-benefits',
}

export enum MobileSupportRoutes {
  /**
   * Belongs to no tab with a button, so `getTabFromUrl` returns `Other`.
   */
  AiFaq = '/tabs/ai-faq',
}
