// Queries and mutations of the gateway's my-trips service.

const OUTCOME = 'errorCode errorMessage';

/** The purpose of a guest's address. */
export enum PassengerAddressStatus {
  /** The guest's own phone and e-mail. */
  Contact = 'Contact',
  Emergency = 'Emergency',
  /** Where the guest stays on an international trip. */
  InCountry = 'InCountry',
  Residence = 'Residence',
}

/** Reasons why a booking was not found. Other operations use the same codes for other failures. */
export enum LookupErrorCode {
  MT0 = 'MT0',
  /** The confirmation number has the wrong form. */
  MT24 = 'MT24',
  /** The last name is not on the booking. */
  MT25 = 'MT25',
  /** No booking has that confirmation number. */
  MT26 = 'MT26',
  MT27 = 'MT27',
}

/** The style of the status alert on a trip's card. */
export enum StatusAlertType {
  /**
   * The values are the strings that the gateway sends in `statusAlertType`, so their lower case
   * matters.
   */
  alert = 'alert',
  early = 'early',
  info = 'info',
  warn = 'warn',
}

/**
 * The typed counterpart of the `OUTCOME` selection. A field added to one has to be added to the
 * other, or it is either not requested or not visible to TypeScript.
 */
interface Outcome {
  errorCode?: string | null;
  errorMessage?: string | null;
}

/** A trip in a member's list of trips. */
export interface TripSummary {
  bookingKey?: string | null;
  recordLocator?: string | null;
  /** The last name that opens the booking. */
  lastName?: string | null;
  startDate?: string | null;
  endDate?: string | null;
  /** A station's code. */
  nextDestination?: string | null;
  postcardImageUrl?: string | null;
  mobilePostcardImageUrl?: string | null;
  /**
   * The flags are independent, as one trip can combine several items: the spec's `FAMILY` trip has
   * all three.
   */
  bookingItems?: { flight?: boolean | null; car?: boolean | null; hotel?: boolean | null } | null;
  statusAlert?: string | null;
  /**
   * Null for a trip without an alert, so a card can't rely on having a style.
   */
  statusAlertType?: StatusAlertType | null;
}

/**
 * The answer has nothing but the outcome. To show the added trip, the list of trips has to be read
 * again.
 */
export interface AddBooking {
  addBooking?: Outcome | null;
}

/**
 * `operationName` is the field's name and not the capitalized name inside the query. It shows up
 * in the request's path, as `standbyList` does in `/my-trips/graph/public/standbyList`.
 */
export const ADD_BOOKING = {
  operationName: 'addBooking',
  query: `mutation AddBooking($input: AddBookingInput!) { addBooking(input: $input) { ${OUTCOME} } }`,
};

/**
 * The outcome is on the same level as the two lists, and either list can be missing, for instance
 * when the answer is a refusal.
 */
export interface TavroTrips {
  tavroTrips?: ({ upcomingTrips?: TripSummary[] | null; pastTrips?: TripSummary[] | null } & Outcome) | null;
}

/**
 * Used for upcoming and past trips alike, so that both fit `TripSummary`. A field that is added to
 * the type stays undefined until it is requested here too.
 */
const TRIP_SUMMARY = `{
  bookingKey recordLocator lastName startDate endDate nextDestination postcardImageUrl mobilePostcardImageUrl
  bookingItems { flight car hotel }
  statusAlert statusAlertType
}`;

/**
 * Has no variables, because the request is sent with the login and that determines whose trips are
 * returned.
 */
export const TAVRO_TRIPS = {
  operationName: 'tavroTrips',
  query: `query TavroTrips { tavroTrips { upcomingTrips ${TRIP_SUMMARY} pastTrips ${TRIP_SUMMARY} ${OUTCOME} } }`,
};

/**
 * Describes only part of what `MY_TRIPS` requests. Other fields, such as `bookingStatus`, have to
 * be added here before typed code can read them.
 */
export interface MyTripsBooking {
  recordLocator?: string | null;
  name?: { first?: string | null; last?: string | null } | null;
}

export interface MyTrips {
  myTrips?: ({ bookings?: MyTripsBooking[] | null } & Outcome) | null;
}

export const MY_TRIPS = {
  operationName: 'myTrips',
  query: `
    query MyTrips {
      myTrips {
        bookings {
          bookingKey bookingStatus destination editable flightDate flightNumber name { first last middle suffix title } origin recordLocator
        }
        ${OUTCOME}
      }
    }`,
};

/**
 * `fullBooking` is unknown on purpose of the type system: code has to check or convert its shape
 * before using it.
 */
export interface NextTrip {
  nextTrip?: ({ booking?: { fullBooking?: unknown } | null } & Outcome) | null;
}

/** Returns the whole booking in the gateway's own JSON form. */
export const NEXT_TRIP = {
  operationName: 'nextTrip',
  query: `
    query NextTrip($digitalApiToken: String!, $origin: String, $destination: String) {
      nextTrip(digitalApiToken: $digitalApiToken, origin: $origin, destination: $destination) { booking { fullBooking } ${OUTCOME} }
    }`,
};

/**
 * The input contains `loyaltyNumber` and `recordLocator`, as `linkLoyalGuestToBooking` builds it.
 */
export const ADD_BOOKING_TO_LOYALTY_GUEST = {
  operationName: 'addBookingToLoyaltyGuest',
  query: `
    mutation AddBookingToLoyaltyGuest($input: AddBookingToLoyaltyGuestInput!) {
      addBookingToLoyaltyGuest(input: $input) { ${OUTCOME} }
    }`,
};

/**
 * Requests `balanceDue` along with the outcome, so the caller learns the amount without reading
 * the booking again. `REMOVE_INFANT` does the same.
 */
export const ADD_INFANT = {
  operationName: 'addInfant',
  query: `mutation AddInfant($input: AddInfantInput!) { addInfant(input: $input) { balanceDue ${OUTCOME} } }`,
};

export const REMOVE_INFANT = {
  operationName: 'removeInfant',
  query: `mutation RemoveInfant($input: RemoveInfantInput!) { removeInfant(input: $input) { balanceDue ${OUTCOME} } }`,
};

/**
 * Like the other two address mutations, it returns only the outcome and nothing of the stored
 * address.
 */
export const ADD_PASSENGER_ADDRESS = {
  operationName: 'addPassengerAddress',
  query: `mutation AddPassengerAddress($input: AddPassengerAddressInput!) { addPassengerAddress(input: $input) { ${OUTCOME} } }`,
};

export const UPDATE_PASSENGER_ADDRESS = {
  operationName: 'updatePassengerAddress',
  query: `
    mutation UpdatePassengerAddress($input: UpdatePassengerAddressInput!) { updatePassengerAddress(input: $input) { ${OUTCOME} } }`,
};

export const UPSERT_PASSENGER_ADDRESS = {
  operationName: 'upsertPassengerAddress',
  query: `
    mutation UpsertPassengerAddress($input: UpsertPassengerAddressInput!) { upsertPassengerAddress(input: $input) { ${OUTCOME} } }`,
};

/**
 * Says whether the upgrade was refused, but not which bundle the guests have now.
 */
export interface BundleUpgradeReply {
  bundleUpgrade?: Outcome | null;
}

export const BUNDLE_UPGRADE = {
  operationName: 'bundleUpgrade',
  query: `mutation BundleUpgrade($input: BundleUpgradeInput!) { bundleUpgrade(input: $input) { ${OUTCOME} } }`,
};

export const ENROLL_ONE_TIME_TRAVEL_NOTIFICATION = {
  operationName: 'enrollOneTimeTravelNotification',
  query: `
    mutation EnrollOneTimeTravelNotification($input: EnrollOneTimeTravelNotificationInput!) {
      enrollOneTimeTravelNotification(input: $input) { ${OUTCOME} }
    }`,
};

/**
 * Because the info may be text, a reader has to test for a string and parse it before looking up
 * `info[journeyKey][passengerKey]`.
 */
export interface LoyaltyBundleUpgradeAvailability {
  loyaltyBundleUpgradeAvailability?: {
    /** By journey key and passenger key; sometimes as JSON text. */
    passengerBundleInfo?: Record<string, Record<string, BundleUpgradeOffer>> | string | null;
    errorCode?: string | null;
    errorMessage?: string | null;
  } | null;
}

/** A guest's current bundle, and the better one that a member's upgrade would bring. */
export interface BundleUpgradeOffer {
  /**
   * In snake case because the name comes from inside the JSON of `passengerBundleInfo`, for which
   * the query selects no subfields.
   */
  current_bundle?: string | null;
  bundle_upgrade?: string | null;
}

/** For members only, so it is sent to the service's authenticated path. */
export const LOYALTY_BUNDLE_UPGRADE_AVAILABILITY = {
  operationName: 'loyaltyBundleUpgradeAvailability',
  query: `
    query LoyaltyBundleUpgradeAvailability($recordLocator: String!) {
      loyaltyBundleUpgradeAvailability(recordLocator: $recordLocator) { passengerBundleInfo ${OUTCOME} }
    }`,
};

/**
 * Only the record locator is typed, although the gateway decides what else `booking` contains.
 */
export interface LookupBooking {
  lookupBooking?: ({ booking?: { recordLocator?: string | null } | null } & Outcome) | null;
}

/**
 * `booking` has no selection of its own. GraphQL allows that only for scalars, so the gateway
 * sends it as one JSON value and the query can't narrow it.
 */
export const LOOKUP_BOOKING = {
  operationName: 'lookupBooking',
  query: `
    query LookupBooking($pnr: String!, $lastName: String!) { lookupBooking(pnr: $pnr, lastName: $lastName) { booking ${OUTCOME} } }`,
};

/**
 * Offers are grouped by journey. The list of journeys, a journey's key and its offers can each be
 * missing, but an offer that is present has both code and price.
 */
export interface OfferCardInfo {
  offerCardInfo?:
    ({ journeyOffers?: { journeyKey?: string | null; offers?: { code: string; price: number }[] | null }[] | null } & Outcome) | null;
}

/**
 * Only `$recordLocator` is required. The keys and the member can be left out, but a list of keys
 * must not contain null.
 */
export const OFFER_CARD_INFO = {
  operationName: 'offerCardInfo',
  query: `
    query OfferCardInfo($recordLocator: String!, $journeyKeys: [String!], $memberId: String) {
      offerCardInfo(recordLocator: $recordLocator, journeyKeys: $journeyKeys, memberId: $memberId) {
        journeyOffers { journeyKey offers { code price } }
        ${OUTCOME}
      }
    }`,
};

export interface StandbyList {
  standbyList?: { list?: StandbyGuest[] | null } | null;
}

export interface StandbyGuest {
  first?: string | null;
  last?: string | null;
  /** Missing until the guest has a seat. */
  seat?: string | null;
  checkedIn?: boolean | null;
}

export const STANDBY_LIST = {
  operationName: 'standbyList',
  query: `query StandbyList($legKey: String!) { standbyList(legKey: $legKey) { list { first last seat checkedIn } ${OUTCOME} } }`,
};

/**
 * Serves the shared items and each guest's own items, so both match `RequiredItem`. The braces are
 * part of the text, which is why it directly follows the field names in the query.
 */
const REQUIRED_ITEM = '{ itemKey title description links requiresConfirmation }';

interface RequiredItem {
  itemKey?: string | null;
  title?: string | null;
  description?: string | null;
  links?: string[] | null;
  requiresConfirmation?: boolean | null;
}

/**
 * Has an outcome on two levels: one for the whole answer and one for each guest. A guest's entry
 * can therefore report an error while the others have results, and a reader has to check both
 * levels.
 */
export interface TimaticBookingRequirements {
  timaticBookingRequirements?:
    | ({
        bookingComplianceStatus?: string | null;
        sharedItems?: RequiredItem[] | null;
        passengerResults?:
          | ({
              passengerKey?: string | null;
              passengerName?: string | null;
              isInfant?: boolean | null;
              parentPassengerKey?: string | null;
              complianceStatus?: string | null;
              items?: RequiredItem[] | null;
            } & Outcome)[]
          | null;
      } & Outcome)
    | null;
}

/** The travel documents that each guest needs for a journey. */
export const TIMATIC_BOOKING_REQUIREMENTS = {
  operationName: 'timaticBookingRequirements',
  query: `
    query TimaticBookingRequirements($recordLocator: String!, $journeyKey: String!) {
      timaticBookingRequirements(recordLocator: $recordLocator, journeyKey: $journeyKey) {
        bookingComplianceStatus
        sharedItems ${REQUIRED_ITEM}
        passengerResults {
          passengerKey passengerName isInfant parentPassengerKey complianceStatus items ${REQUIRED_ITEM} ${OUTCOME}
        }
        ${OUTCOME}
      }
    }`,
};
