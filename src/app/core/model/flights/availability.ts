import type { Designator } from '../booking/booking';

type Text = string | null;

/** The result of a flight search: the journeys of each direction, and the fares and bundles they can be bought with. */
export interface Availability {
  bundleOffers?: BundleOffer[] | null;
  currencyCode?: Text;
  includeTaxesAndFees?: boolean | null;
  faresAvailable?: FareOnSale[] | null;
  includedSsrs?: IncludedSsr[] | null;
  /** One entry for each direction, outbound first. */
  results: AvailabilityResult[];
}

export interface BundleOffer {
  bundleInfo: { bundleCode: string; bundlePrices: BundlePrice[] };
  bundleKey: string;
}

export interface BundlePrice {
  bundleSsrPrices?: { ssrCode: string }[] | null;
  passengerType: string;
  totalPrice: number;
}

export interface FareOnSale {
  fareInfo: FareInfo;
  fareKey?: Text;
}

export interface FareInfo {
  fareAvailabilityKey: string;
  fares: AvailabilityFare[];
}

export interface AvailabilityFare {
  classOfService?: Text;
  fareApplicationType?: Text;
  fareBasisCode?: Text;
  fareStatus?: Text;
  passengerFares: AvailabilityPassengerFare[];
  productClass: string;
  reference?: Text;
}

export interface AvailabilityPassengerFare {
  fareAmount?: number | null;
  passengerType: string;
  serviceCharges: AvailabilityCharge[];
}

export interface AvailabilityCharge {
  amount: number;
  currencyCode?: Text;
  detail?: Text;
  /** A member name of `GqlServiceChargeType`. */
  type?: Text;
  code?: Text;
}

export interface IncludedSsr {
  ssrCode: string;
  priceVariations: { basePrice: number; passengerType: string; programLevel?: Text; taxTotal: number }[];
  reference?: Text;
}

export interface AvailabilityResult {
  trips: AvailabilityTrip[];
}

export interface AvailabilityTrip {
  date?: Text;
  journeysAvailableByMarket: { journey: AvailabilityJourney[] };
}

export interface AvailabilityJourney {
  designator: Designator;
  fares: JourneyFare[];
  journeyKey: string;
  segments: AvailabilitySegment[];
  stops?: number | null;
}

export interface JourneyFare {
  details: { availableCount?: number | null; bundleReferences?: string[] | null; reference?: Text; status?: Text }[];
  fareAvailabilityKey: string;
}

export interface AvailabilitySegment {
  international?: boolean | null;
  designator: Designator;
  identifier?: { carrierCode?: Text; identifier?: Text } | null;
  legs: AvailabilityLeg[];
  segmentKey: string;
  segmentType?: Text;
}

export interface AvailabilityLeg {
  designator: Designator;
  flightReference?: Text;
  legInfo?: AvailabilityLegInfo | null;
  legKey: string;
  seatmapReference?: Text;
  /** Seats left in each nest: "PECO" for Qirer, "FRST" for Qirest, "INFT" for lap infants. */
  ssrs?: { available?: number | null; ssrNestCode: string }[] | null;
}

export interface AvailabilityLegInfo {
  arrivalTime?: Text;
  arrivalTimeUtc?: Text;
  departureTime?: Text;
  departureTimeUtc?: Text;
  equipmentType?: Text;
  equipmentTypeSuffix?: Text;
  operatingCarrier?: Text;
  status?: Text;
  subjectToGovtApproval?: boolean | null;
}

/** One service of a bundle that was sold, and in which direction. */
export interface BundleData {
  ssr: BundleSsr;
  outbound: boolean;
}

export interface BundleSsr {
  bundleCode: string;
  bundleSsrType?: Text;
  ssrCode: string;
  ssrNumber?: number | null;
  amounts?: { amount: number; ssrNumber?: number | null }[] | null;
  discountPercent?: number | null;
  currencyCode?: Text;
  isFeeWaived?: boolean | null;
  upgradeFromSsrCode?: Text;
}
