/** The fare bundles, by the code under which they are sold. */
export enum BundleCode {
  /** The bare fare. */
  NO = 'NO',
  QIRA = 'EZU',
  QIRER = 'BZU',
  QIRER_UPGRADE = 'BZUG',
  QIREST = 'AZU',
  QIREST_UPGRADE = 'AZUG',
  GROUP = 'GZU',
  GROUP_FLEX = 'GFLX',
  GROUP_PLUS = 'GPLS',
  GROUP_PREMIUM = 'GPRM',
}

export const GROUP_BUNDLE_CODES: readonly BundleCode[] = [
  BundleCode.GROUP,
  BundleCode.GROUP_FLEX,
  BundleCode.GROUP_PLUS,
  BundleCode.GROUP_PREMIUM,
];

/** The fare product classes. A journey's fares are sorted in the order of these members. */
export enum ProductClass {
  /** No flex. */
  NO = 'NO',
  /** Pairs with the Qira bundle. */
  G = 'EZ',
  /** Pairs with the Qirer bundle. */
  BT = 'BZ',
  /** Pairs with the Qirest bundle. */
  BS = 'AZ',
  /** Nonrevenue. */
  NR = 'NR',
  /** Space available. */
  SA = 'SA',
  /** Positive space. */
  PS = 'PS',
  /** Must ride. */
  MR = 'MR',
  /** Corporate. */
  BY = 'BY',
  /** Federal government. */
  FG = 'FG',
}

/** A booking with one of these fares was made by a travel agent. */
export const SPECIAL_PRODUCT_CLASSES: readonly ProductClass[] = [ProductClass.FG, ProductClass.BY];

/** The types of guests. */
export enum PAXTypes {
  /** A second code for adults, counted and shown like the first. */
  ADC = 'ADC',
  ADT = 'ADT',
  CHD = 'CHD',
  /** A lap infant: not a guest in the list, but the `infant` of the guest who carries it. */
  INFT = 'INFT',
}

export const ADULT_PAX_TYPES: readonly string[] = [PAXTypes.ADT, PAXTypes.ADC];

export enum SegmentStatus {
  UnknownStatus = 'UnknownStatus',
  UnableToConfirmSegment = 'UnableToConfirmSegment',
  UnableToSellSegment = 'UnableToSellSegment',
  HeldPending = 'HeldPending',
  WaitListConfirmed = 'WaitListConfirmed',
  HeldUnconfirmed = 'HeldUnconfirmed',
  HeldConfirmed = 'HeldConfirmed',
  HeldCancelled = 'HeldCancelled',
  Confirming = 'Confirming',
  ConfirmingWaitList = 'ConfirmingWaitList',
  ConfirmedTimeChange = 'ConfirmedTimeChange',
}

export enum FareBundleName {
  NOFLEX = 'No flex',
  QIREST = 'Qirest',
  QIRER = 'Qirer',
  QIRA = 'Qira',
}

/** Whether a bundle includes wifi on board. */
export const BUNDLE_FREE_WIFI: Readonly<Partial<Record<string, boolean>>> = {
  [BundleCode.QIRA]: false,
  [BundleCode.QIRER]: true,
  [BundleCode.QIRER_UPGRADE]: true,
  [BundleCode.QIREST]: true,
  [BundleCode.QIREST_UPGRADE]: true,
};

/** The number is the `level` of a member's tier. */
export enum LoyaltyTier {
  Member = 0,
  Tavry1 = 1,
  Tavry2 = 2,
  Tavry3 = 3,
  TavryClub = 4,
}

/** The flow that a page of the purchase path belongs to, passed on in the query parameter "flow". */
export enum Flows {
  NewBooking = 'newBooking',
  ModifyBooking = 'modifyBooking',
  CheckIn = 'checkIn',
  AdjustJourney = 'adjustJourney',
  QuickEdit = 'quickEdit',
  AcknowledgeChange = 'acknowledgeChange',
  Cancel = 'cancel',
  Reimburse = 'reimburse',
}

/** The names under which GraphQL fragments are declared and spread. */
export enum FragmentName {
  GenericBookingFragment = 'genericBookingFragment',
  BookingLiteFragement = 'bookingLiteFragment',
  PassengerFragment = 'passengerFragment',
  BookingWithAddonsFragment = 'bookingWithAddonsFragment',
  SeatMapFragment = 'seatmapFragment',
  UserPersonFragment = 'userPersonFragment',
  ProfileFragment = 'profileFragment',
  SocialMediaFragment = 'socialMediaFragment',
  SocialMediaPlatformFragment = 'socialMediaPlatformFragment',
  AddOnsFragment = 'addOnsFragment',
  OrderFragment = 'orderFragment',
}

export enum EmailType {
  Personal = 'P',
}

export enum PhoneType {
  Mobile = 'Mobile',
}

/** The systems that travel agencies book with. The app neither cancels such a booking nor removes guests from it. */
export const GDS_CODES: readonly string[] = ['1A', '1S', '1P', '1G', '1V'];
