import { ProductClass } from './bundles';

export { BUNDLE_FREE_WIFI, BundleCode, GROUP_BUNDLE_CODES, ProductClass } from './bundles';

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
