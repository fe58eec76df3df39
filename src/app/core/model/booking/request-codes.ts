// Settings with which a request says what its answer should contain.

/** The requested prices: in money, in points, or as chosen before. */
export enum LoyaltyFilter {
  MonetaryOnly = 'MonetaryOnly',
  PointsAndMonetary = 'PointsAndMonetary',
  PointsOnly = 'PointsOnly',
  PreserveCurrent = 'PreserveCurrent',
}

export enum FareCompressionType {
  CompressByProductClass = 'CompressByProductClass',
  Default = 'Default',
  LowestFareClass = 'LowestFareClass',
}

export enum BundleControlFilter {
  Disabled = 'Disabled',
  ReturnBundleSets = 'ReturnBundleSets',
  ReturnBundleOffers = 'ReturnBundleOffers',
}

/** The same filter in answers that contain its name instead of an index. The order of the members doesn't matter. */
export enum GqlBundleControlFilter {
  Disabled = 'Disabled',
  ReturnBundleOffers = 'ReturnBundleOffers',
  ReturnBundleSets = 'ReturnBundleSets',
}

export enum TaxesAndFeesMode {
  None = 'None',
  Taxes = 'Taxes',
  TaxesAndFees = 'TaxesAndFees',
}

export enum SsrCollectionsMode {
  Leg = 'Leg',
  None = 'None',
}

/** Whether a search for special services lists what the bundles include. */
export enum SsrBundleMode {
  BundledSsrs = 'BundledSsrs',
  FilteredBundledSsrs = 'FilteredBundledSsrs',
  NonBundledSsrs = 'NonBundledSsrs',
}

/** A guest's decision about a changed, delayed or cancelled flight. */
export enum SelfServableChoice {
  ACKNOWLEDGE = 'ACKNOWLEDGE',
  CONTACT_GET = 'CONTACT_GET',
  CREDIT = 'CREDIT',
  FARE_OVERRIDE = 'FARE_OVERRIDE',
  REFUND = 'REFUND',
}

/** The site that sent the traveller. */
export enum ExternalReferralType {
  KAYAK = 'KAYAK',
}

export enum LocationEventType {
  check_in = 'check_in',
}
