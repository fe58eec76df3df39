/*
 * Describes the shape of a booking and holds types only, so nothing here checks or converts data
 * at run time. A booking has journeys, these have segments, and segments have legs; guests are
 * listed once beside them. What a guest has on a flight is kept in the segment and tied to the
 * guest by `passengerKey`, so code that shows it has to join the two. Many fields may be missing
 * as well as null, and readers have to handle both.
 */
import type { SegmentType } from '../flights/flight-status';
import type {
  AddOnStatus,
  AddOnType,
  ArrivalStatus,
  BookingChannelType,
  BookingStatus,
  CollectType,
  DepartureStatus,
  LegStatus,
  LiftStatus,
  PaidStatus,
  PaymentMethodType,
  ServiceChargeType,
} from '../wire-enums';
import type { BundleCode, PAXTypes, ProductClass } from './booking-codes';

// A field is optional here if one of the booking's sources leaves it out or may send null.
type Text = string | null;
/**
 * In arithmetic null counts as 0, but a missing amount is undefined and makes the sum NaN, so give
 * it a default before adding.
 */
type Amount = number | null;

/** An entry of a list that the gateway sends as a dictionary. */
export interface Entry<T> {
  /**
   * May be missing. `changedPlaces` matches guests by `value.passengerKey` instead.
   */
  key?: string;
  value: T;
}

/** A reservation, in the one form that every screen and service reads. */
export interface Booking {
  bookingKey?: Text;
  recordLocator?: Text;
  systemCode?: Text;
  /**
   * Both the object and its fields may be null, so a reader needs a check at each level.
   */
  info?: {
    status?: BookingStatus | null;
    paidStatus?: PaidStatus | null;
    bookedDate?: Text;
    channelType?: BookingChannelType | null;
  } | null;
  typeOfSale?: { promotionCode?: Text } | null;
  sales?: { source?: { organizationCode?: Text } | null } | null;
  hold?: { expiration?: Text } | null;
  addOns?: Entry<AddOn>[] | null;
  /** In travel order. */
  journeys: Journey[];
  passengers: Entry<Passenger>[];
  breakdown?: Breakdown | null;
  payments?: Payment[] | null;
  /** How many payments the banks have declined. The list doesn't include them. */
  declinedPayments?: number;
  contacts?: Entry<Contact>[] | null;
  queues?: Queue[] | null;
  comments?: BookingComment[] | null;
  orders?: OrderSummary[] | null;
}

/** Where and when a flight leaves and arrives, in the stations' local time. */
export interface Designator {
  origin: string;
  destination: string;
  /**
   * Local times at two stations can't be subtracted to get a duration. Leaving at 10:00 at UTC-5
   * and arriving at 11:00 at UTC-6 takes two hours, not one.
   */
  departure: string;
  arrival: string;
}

/**
 * The position in the booking has a meaning: `getBundleCodes` takes the first journey as outbound
 * and any later one as inbound.
 */
export interface Journey {
  journeyKey: string;
  stops?: number | null;
  designator: Designator;
  segments: Segment[];
}

export interface SegmentIdentifier {
  /** The flight number. */
  identifier?: Text;
  carrierCode?: Text;
  opSuffix?: Text;
}

export interface Segment {
  segmentKey: string;
  /** Identifies the flight; its legs have the same reference. */
  flightReference?: Text;
  identifier?: SegmentIdentifier | null;
  designator: Designator;
  international?: boolean | null;
  isStandby?: boolean | null;
  isSeatmapViewable?: boolean | null;
  status?: Text;
  /** Only some booking reads return it. */
  segmentType?: SegmentType | null;
  /**
   * The order matters: `getBundleCodes` takes the first fare of a journey's first segment for the
   * class in which the whole journey was sold.
   */
  fares?: Fare[] | null;
  /** One entry for each guest. */
  passengerSegment: Entry<PassengerSegment>[];
  /**
   * `bookingStatusFlags` looks for cancelled, closed and delayed flights here, leg by leg, and not
   * in the segment's `status`.
   */
  legs: Leg[];
}

export interface Fare {
  /**
   * With `string` in the union the compiler accepts any code, so code that branches on the
   * `ProductClass` members needs a fallback. The same goes for passenger types, bundle codes and
   * charge types typed this way.
   */
  productClass?: ProductClass | string | null;
  passengerFares?: PassengerFare[] | null;
}

export interface PassengerFare {
  passengerType?: PAXTypes | string | null;
  serviceCharges?: ServiceCharge[] | null;
}

export interface Leg {
  /**
   * Delays are looked up under this key with the word `departure` or `arrival` directly after it:
   * for the key `L1`, under `L1departure` and `L1arrival`.
   */
  legKey: string;
  flightReference?: Text;
  seatmapReference?: Text;
  designator: Designator;
  /**
   * Without it a leg counts as neither cancelled nor closed, so its journey can't be flagged as
   * closed.
   */
  legInfo?: LegInfo | null;
  operationsInfo?: { arrivalStatus?: ArrivalStatus | null; departureStatus?: DepartureStatus | null } | null;
}

export interface LegInfo {
  /**
   * The UTC times, unlike those in the designator, can be compared across stations.
   */
  departureTimeUtc?: Text;
  arrivalTimeUtc?: Text;
  departureTerminal?: Text;
  arrivalTerminal?: Text;
  /** The station's offset from UTC in minutes. */
  departureTimeVariant?: number | null;
  arrivalTimeVariant?: number | null;
  equipmentType?: Text;
  equipmentTypeSuffix?: Text;
  /**
   * A single closed leg rules out reimbursement, but a journey is closed only if all its legs are.
   * With one of two legs closed, both flags are false.
   */
  status?: LegStatus | null;
  operatingCarrier?: Text;
}

/** A guest's seats, bags, services and check-in state on one segment. */
export interface PassengerSegment {
  /**
   * The same key as in the booking's `passengers`. Look guests up by it rather than by their
   * position in the list.
   */
  passengerKey: string;
  liftStatus?: LiftStatus | null;
  /**
   * May also be the code of an upgrade or of a group's bundle, for which `BUNDLES` has no entry.
   * `soldBundleOf` turns an upgrade into its bundle, `BZUG` into `BZU`, and gives undefined for a
   * group.
   */
  bundleCode?: BundleCode | string | null;
  /**
   * Bags, pets and other services share this list and are told apart by `ssrCode`. Bags that come
   * with the bundle can be in it too, so `changedPlaces` leaves those out to find what was bought.
   */
  ssrs?: BookedSsr[] | null;
  /**
   * On a flight with a stop the same seat may be listed more than once, so the length isn't the
   * number of different seats.
   */
  seats?: BookedSeat[] | null;
  bags?: SegmentBag[] | null;
}

export interface BookedSsr {
  ssrCode: string;
  ssrKey: string;
  count?: number | null;
  note?: Text;
  market?: { departureDate?: Text; origin?: Text; destination?: Text } | null;
}

export interface BookedSeat {
  unitKey: string;
  /** Row and letter. */
  unitDesignator: string;
  departureStation?: Text;
  arrivalStation?: Text;
  /**
   * The values are text, so a flag can't be tested by truthiness: the string `False` is truthy as
   * well.
   */
  seatInformation?: { propertyList?: { key: string; value: string }[] | null } | null;
}

export interface SegmentBag {
  baggageKey?: Text;
  passengerKey?: Text;
  departureStation?: Text;
  arrivalStation?: Text;
  osTag?: Text;
  status?: Text;
}

export interface ServiceCharge {
  /**
   * No currency stands beside it, unlike the amounts of payments and add-on charges.
   */
  amount: number;
  type?: ServiceChargeType | string | null;
  /** A fee or tax code. */
  code?: Text;
  detail?: Text;
  collectType?: CollectType | null;
}

/**
 * Any part may be null or missing. Put into a template string unchecked, it would show up as the
 * word "null" or "undefined".
 */
export interface PersonName {
  first?: Text;
  middle?: Text;
  last?: Text;
}

export interface Passenger {
  passengerKey: string;
  customerNumber?: Text;
  passengerTypeCode?: PAXTypes | string | null;
  name?: PersonName | null;
  info?: { gender?: Text; dateOfBirth?: Text; nationality?: Text; residentCountry?: Text } | null;
  addresses?: PassengerAddress[] | null;
  bags?: PassengerBag[] | null;
  fees?: PassengerFee[] | null;
  /** The lap infant that travels with this guest. */
  infant?: Infant | null;
  travelDocuments?: TravelDocument[] | null;
  program?: { code?: Text; levelCode?: Text; number?: Text } | null;
}

export interface PassengerAddress {
  status?: Text;
  companyName?: Text;
  phone?: Text;
  stationCode?: Text;
  emailAddress?: Text;
  cultureCode?: Text;
  lineOne?: Text;
  lineTwo?: Text;
  lineThree?: Text;
  countryCode?: Text;
  provinceState?: Text;
  city?: Text;
  postalCode?: Text;
  passengerAddressKey?: Text;
}

export interface PassengerBag {
  baggageKey?: Text;
  osTag?: Text;
  type?: Text;
  stationCode?: Text;
  taggedToStation?: Text;
  nonStandard?: boolean | null;
}

export interface PassengerFee {
  createdDate?: Text;
  /**
   * Fees are listed under the guest and not under a segment, so this reference is what ties one to
   * a flight.
   */
  flightReference?: Text;
  ssrCode?: Text;
  code?: Text;
  type?: ServiceChargeType | null;
  serviceCharges?: ServiceCharge[] | null;
}

/**
 * Has no `passengerKey` and is reached only through its guest, so the length of the booking's
 * `passengers` leaves infants out.
 */
export interface Infant {
  dateOfBirth?: Text;
  gender?: Text;
  nationality?: Text;
  residentCountry?: Text;
  name?: PersonName | null;
  fees?: InfantFee[] | null;
  travelDocuments?: TravelDocument[] | null;
}

export interface InfantFee {
  code?: Text;
  flightReference?: Text;
  passengerFeeKey?: Text;
  serviceCharges?: ServiceCharge[] | null;
}

/**
 * Has a name, nationality, gender and birth date of its own, apart from those of the guest or
 * infant who holds it. Changing one doesn't change the other.
 */
export interface TravelDocument {
  documentTypeCode?: Text;
  issuedByCode?: Text;
  birthCountry?: Text;
  name?: PersonName | null;
  nationality?: Text;
  expirationDate?: Text;
  number?: Text;
  issuedDate?: Text;
  gender?: Text;
  dateOfBirth?: Text;
  passengerTravelDocumentKey?: Text;
}

/** A hotel, car, insurance or activity on the booking. */
export interface AddOn {
  addOnKey?: Text;
  type?: AddOnType | null;
  status?: AddOnStatus | null;
  cultureCode?: Text;
  paymentRequired?: boolean | null;
  reference?: Text;
  isHistorical?: boolean | null;
  summary?: AddOnSummary | null;
  order?: Order | null;
  created?: { date?: Text } | null;
  charges?: AddOnCharge[] | null;
}

export interface AddOnSummary {
  total?: Amount;
  held?: Amount;
  charged?: Amount;
  supplierCode?: Text;
  beginDate?: Text;
  beginLocation?: Text;
  endDate?: Text;
  endLocation?: Text;
  externalReference?: Text;
  description?: Text;
  externalConfirmationNumber?: Text;
}

export interface AddOnCharge {
  type?: Text;
  code?: Text;
  ticketCode?: Text;
  collection?: Text;
  currencyCode?: Text;
  amount?: Amount;
  details?: Text;
}

export interface Order {
  orderKey?: Text;
  active?: boolean | null;
  details?: { code?: Text; description?: Text }[] | null;
  address?: PostalAddress | null;
  phoneNumbers?: { number?: Text }[] | null;
  locations?: { description?: Text; code?: Text; utcOffset?: number | null; usageDate?: Text }[] | null;
  criteria?: { supplierCode?: Text; vendorCode?: Text; currencyCode?: Text } | null;
  customer?: { name?: PersonName | null; homePhone?: Text; dateOfBirth?: Text; emailAddress?: Text } | null;
  thumbnailFileName?: Text;
  productDescription?: Text;
  description?: Text;
  terms?: { description?: Text; terms?: Text }[] | null;
  /**
   * The participants' values have no `passengerKey`, so they can't be joined to the booking's
   * guests the way a segment's entries are.
   */
  participants?: Entry<{ name?: PersonName | null; dateOfBirth?: Text; emailAddress?: Text }>[] | null;
}

export interface PostalAddress {
  lineOne?: Text;
  lineTwo?: Text;
  lineThree?: Text;
  countryCode?: Text;
  provinceState?: Text;
  city?: Text;
  postalCode?: Text;
}

/** The totals, and the amount still to be paid. */
export interface Breakdown {
  /** Above 0 the commit adds payments, below 0 refunds. */
  balanceDue: number;
  totalAmount?: Amount;
  pointsBalanceDue?: Amount;
  totalPoints?: Amount;
  journeyTotals?: { totalAmount?: Amount; totalPoints?: Amount; totalTax?: Amount; totalDiscount?: Amount } | null;
  passengerTotals?: PassengerTotals | null;
}

export interface PassengerTotals {
  seats?: ChargeTotals | null;
  specialServices?: ChargeTotals | null;
  /**
   * Has no `total`, unlike its neighbours, so code that adds up these groups has to treat it
   * separately.
   */
  infant?: { taxes?: Amount; charges?: ServiceCharge[] | null } | null;
  spoilage?: ChargeTotals | null;
}

export interface ChargeTotals {
  total?: Amount;
  charges?: ServiceCharge[] | null;
}

export interface Payment {
  paymentKey?: Text;
  code?: Text;
  accountId?: Text;
  amounts?: { amount?: Amount; currencyCode?: Text } | null;
  authorizationStatus?: Text;
  createdDate?: Text;
  /**
   * The parent's id may be text or a number, like the ids in `Queue`. Convert both sides before
   * comparing, since `'12' === 12` is false.
   */
  details?: { parentPaymentId?: Text | number; accountNumber?: Text } | null;
  reference?: Text;
  status?: Text;
  type?: PaymentMethodType | null;
}

export interface Contact {
  contactTypeCode?: Text;
  customerNumber?: Text;
  name?: PersonName | null;
  emailAddress?: Text;
}

export interface Queue {
  code?: Text;
  subCode?: Text;
  name?: Text;
  queueId?: Text | number;
  passengerId?: Text;
  watchListId?: Text | number;
  note?: Text;
  type?: Text;
  action?: Text;
  mode?: Text;
  flightReference?: Text;
}

export interface BookingComment {
  type?: Text;
  text?: Text;
  createdDate?: Text;
  pointOfSale?: { agentCode?: Text; domainCode?: Text; locationCode?: Text; organizationCode?: Text } | null;
  commentKey?: Text;
}

/** A travel-commerce order on the booking. */
export interface OrderSummary {
  /**
   * These orders are listed on the booking itself, whereas an `Order` belongs to a single add-on.
   */
  bookingOrderKey?: Text;
  orderId?: Text;
  collect?: boolean | null;
  thirdPartyCharge?: Amount;
  thirdPartyHold?: Amount;
  total?: Amount;
  status?: Text;
}
