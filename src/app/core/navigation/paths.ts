// The same URLs without the tab prefix; code puts `ROUTE_PREFIX` in front of them.

export enum ProfilePaths {
  AccountMenu = '/profile/account-menu',
  PersonalDetails = '/profile/personal-details',
  Companions = '/profile/companions',
  PaymentMethods = '/profile/payment-methods',
  Preferences = '/profile/preferences',
  FlightCredits = '/profile/credits',
  /**
   * Also the beginning of `LoyaltyDashboard`, so a plain prefix test for this path matches both
   * pages.
   */
  TavroPoints = '/profile/loyalty',
  LoyaltyDashboard = '/profile/loyalty-dashboard',
}

export enum AdjustJourneyPaths {
  /**
   * Every other value here begins with this one, so as a prefix it covers all the steps of the
   * change.
   */
  Base = '/my-trips/trip/adjust-journey',
  NewFlights = '/my-trips/trip/adjust-journey/new-flights',
  Seats = '/my-trips/trip/adjust-journey/seats',
  Bags = '/my-trips/trip/adjust-journey/bags',
  Extras = '/my-trips/trip/adjust-journey/extras',
  Payment = '/my-trips/trip/adjust-journey/payment',
  Success = '/my-trips/trip/adjust-journey/success',
  SelectFlights = '/my-trips/trip/adjust-journey/select-flights',
}

export enum BookingPaths {
  /**
   * A single path for the choice of flights, whereas the routes below it differ by direction, as
   * in `/tabs/booking/availability/outbound`.
   */
  Availability = '/booking/availability',
  FlexibleSearch = '/booking/flexible-search',
  Extras = '/booking/extras',
  Hotels = '/booking/hotels',
  Passengers = '/booking/passengers',
  Seats = '/booking/seats',
  Bags = '/booking/bags',
  Payment = '/booking/payment',
  Success = '/booking/success',
}

export enum CheckInPaths {
  Bags = '/check-in/bags',
  Seats = '/check-in/seats',
  Payment = '/check-in/payment',
  Search = '/check-in/search',
  GuestInfo = '/check-in/guest-info',
  Acknowledge = '/check-in/acknowledge',
  BoardingPasses = '/check-in/boarding-passes',
  AtCounter = '/check-in/at-counter',
  /**
   * The `Bid` pages end like those in `BidCompensationPaths`, so only the part before, `/check-in`
   * or `/my-trips/trip`, tells the two sets apart.
   */
  BidCompensation = '/check-in/bid-compensation',
  BidFlightSelect = '/check-in/bid-flight-select',
  BidConfirm = '/check-in/bid-confirm',
  BidSuccess = '/check-in/bid-success',
  /**
   * The next five paths continue this one and have the same endings as those in
   * `InternationalHubPaths`.
   */
  InternationalHub = '/check-in/international-hub',
  InternationalHubNationalityResidence = '/check-in/international-hub/nationality-residence',
  InternationalHubPassport = '/check-in/international-hub/passport',
  InternationalHubEmergencyContact = '/check-in/international-hub/emergency-contact',
  InternationalHubDestinationAddress = '/check-in/international-hub/destination-address',
  InternationalHubAdditionalDocuments = '/check-in/international-hub/additional-documents',
  UnverifiedTravelDocs = '/check-in/unverified-travel-docs',
}

export enum MyTripsPaths {
  Base = '/my-trips',
  Booking = '/my-trips/trip',
  /**
   * Begins with the text of `Base` as well, so a prefix test for `Base` must also look at the next
   * character to tell the two apart.
   */
  OfflineBase = '/my-trips-offline',
  OfflineBooking = '/my-trips-offline/trip',
}

/**
 * `modify` stands where a trip's page has its code: `/my-trips/trip/modify/bags` against
 * `/my-trips/trip/ABC123`. Code that reads that part must rule out such words.
 */
export enum ModifyPaths {
  Bags = '/my-trips/trip/modify/bags',
  Seats = '/my-trips/trip/modify/seats',
  Extras = '/my-trips/trip/modify/extras',
  Assistance = '/my-trips/trip/modify/assistance',
  Payment = '/my-trips/trip/modify/payment',
  Success = '/my-trips/trip/modify/success',
}

export enum CancelPaths {
  SelectFlights = '/my-trips/trip/cancel/select-flights',
  NewFlights = '/my-trips/trip/cancel/new-flights',
  Success = '/my-trips/trip/cancel/success',
}

/**
 * `reimburse` consists of word characters only, so like `modify` and `cancel` it has the form of a
 * trip's code.
 */
export enum ReimbursePaths {
  SelectFlights = '/my-trips/trip/reimburse/select-flights',
  NewFlights = '/my-trips/trip/reimburse/new-flights',
  Success = '/my-trips/trip/reimburse/success',
}

/**
 * With a hyphen, `international-hub` can't match `/^\w+$/`, the pattern by which `savedCopyOf`
 * recognises a trip's code.
 */
export enum InternationalHubPaths {
  Base = '/my-trips/trip/international-hub',
  NationalityResidence = '/my-trips/trip/international-hub/nationality-residence',
  Passport = '/my-trips/trip/international-hub/passport',
  EmergencyContact = '/my-trips/trip/international-hub/emergency-contact',
  DestinationAddress = '/my-trips/trip/international-hub/destination-address',
  AdditionalDocuments = '/my-trips/trip/international-hub/additional-documents',
}

export enum BidCompensationPaths {
  BidCompensation = '/my-trips/trip/bid-compensation',
  BidFlightSelect = '/my-trips/trip/bid-flight-select',
  BidConfirm = '/my-trips/trip/bid-confirm',
  BidSuccess = '/my-trips/trip/bid-success',
}

export enum OnboardExperiencePaths {
  Base = '/onboard-experience',
  Payment = '/onboard-experience/payment',
  Success = '/onboard-experience/success',
  /**
   * Lies outside `Base`, so a prefix test for `/onboard-experience` leaves this page out.
   */
  WifiInfo = '/wifi-info',
  FlightMap = '/onboard-experience/flight-map',
  OnboardMenu = '/onboard-experience/onboard-menu',
  Search = '/onboard-experience/search',
}

export enum FlightStatusPaths {
  Base = '/flight-status',
  Details = '/flight-status/details',
}

export enum OtherPaths {
  /**
   * `/profile/loyalty` contains this text too, so a search for it anywhere in a URL finds both
   * pages.
   */
  Loyalty = '/loyalty',
  SelectBenefits = '/select-benefits',
  Offline = '/offline',
}
