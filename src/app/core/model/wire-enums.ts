// The gateway's JSON form of a booking contains these enums as indexes, so the order of the members must not change.

export enum BookingStatus {
  Default = 'Default',
  Hold = 'Hold',
  Confirmed = 'Confirmed',
  Closed = 'Closed',
  HoldCanceled = 'HoldCanceled',
  PendingArchive = 'PendingArchive',
  Archived = 'Archived',
  DuplicateBooking = 'DuplicateBooking',
}

export enum PaidStatus {
  UnderPaid = 'UnderPaid',
  PaidInFull = 'PaidInFull',
  OverPaid = 'OverPaid',
}

/** How a booking was sold. */
export enum BookingChannelType {
  Default = 'Default',
  Direct = 'Direct',
  Web = 'Web',
  Gds = 'Gds',
  Api = 'Api',
}

export enum AddOnStatus {
  Unknown = 'Unknown',
  Active = 'Active',
  Pending = 'Pending',
  Confirming = 'Confirming',
  CancelPending = 'CancelPending',
  Cancelled = 'Cancelled',
}

export enum AddOnType {
  Default = 'Default',
  Insurance = 'Insurance',
  Activity = 'Activity',
  Hotel = 'Hotel',
  Car = 'Car',
}

export enum LegStatus {
  Normal = 'Normal',
  Closed = 'Closed',
  Canceled = 'Canceled',
  Suspended = 'Suspended',
  ClosedPending = 'ClosedPending',
  BlockAllActivities = 'BlockAllActivities',
  Mishap = 'Mishap',
}

export enum ArrivalStatus {
  Default = 'Default',
  Cancelled = 'Cancelled',
  Arrived = 'Arrived',
  SeeAgent = 'SeeAgent',
  Delayed = 'Delayed',
}

export enum DepartureStatus {
  Default = 'Default',
  Cancelled = 'Cancelled',
  Boarding = 'Boarding',
  SeeAgent = 'SeeAgent',
  Delayed = 'Delayed',
  Departed = 'Departed',
}

export enum LiftStatus {
  Default = 'Default',
  CheckedIn = 'CheckedIn',
  Boarded = 'Boarded',
  NoShow = 'NoShow',
}

export enum CollectType {
  SellerChargeable = 'SellerChargeable',
  ExternalChargeable = 'ExternalChargeable',
  SellerNonChargeable = 'SellerNonChargeable',
  ExternalNonChargeable = 'ExternalNonChargeable',
  ExternalChargeableImmediate = 'ExternalChargeableImmediate',
}

export enum PaymentMethodType {
  ExternalAccount = 'ExternalAccount',
  PrePaid = 'PrePaid',
  AgencyAccount = 'AgencyAccount',
  CustomerAccount = 'CustomerAccount',
  Voucher = 'Voucher',
  Loyalty = 'Loyalty',
}

/** The kinds of service charges, and of a passenger's fees. */
export enum ServiceChargeType {
  FarePrice = 'FarePrice',
  Discount = 'Discount',
  IncludedTravelFee = 'IncludedTravelFee',
  IncludedTax = 'IncludedTax',
  TravelFee = 'TravelFee',
  SsrFee = 'SsrFee',
  SeatFee = 'SeatFee',
  ServiceFee = 'ServiceFee',
  ServiceBundle = 'ServiceBundle',
  Tax = 'Tax',
  ServiceCharge = 'ServiceCharge',
  PromotionDiscount = 'PromotionDiscount',
  ConnectionAdjustmentAmount = 'ConnectionAdjustmentAmount',
  AddOnsPrice = 'AddOnsPrice',
  FarePoints = 'FarePoints',
  DiscountPoints = 'DiscountPoints',
  IncludedAddOnsFee = 'IncludedAddOnsFee',
  AddOnsFee = 'AddOnsFee',
  AddOnsMarkup = 'AddOnsMarkup',
  FareSurcharge = 'FareSurcharge',
  AddOnsCancelFee = 'AddOnsCancelFee',
  Calculated = 'Calculated',
  Note = 'Note',
  Points = 'Points',
  DynamicFareAdjustment = 'DynamicFareAdjustment',
  ConvenienceFee = 'ConvenienceFee',
  BaggageFee = 'BaggageFee',
}

/** The charge types in answers that contain names instead of indexes. The order of the members doesn't matter. */
export enum GqlServiceChargeType {
  AddOnsCancelFee = 'AddOnsCancelFee',
  AddOnsFee = 'AddOnsFee',
  AddOnsMarkup = 'AddOnsMarkup',
  AddOnsPrice = 'AddOnsPrice',
  Calculated = 'Calculated',
  ConnectionAdjustmentAmount = 'ConnectionAdjustmentAmount',
  Discount = 'Discount',
  DiscountPoints = 'DiscountPoints',
  DynamicFareAdjustment = 'DynamicFareAdjustment',
  FarePoints = 'FarePoints',
  FarePrice = 'FarePrice',
  FareSurcharge = 'FareSurcharge',
  IncludedAddOnsFee = 'IncludedAddOnsFee',
  IncludedTax = 'IncludedTax',
  IncludedTravelFee = 'IncludedTravelFee',
  Note = 'Note',
  Points = 'Points',
  PromotionDiscount = 'PromotionDiscount',
  ServiceCharge = 'ServiceCharge',
  Tax = 'Tax',
  TravelFee = 'TravelFee',
}

/** The index is the gender digit of a guest's fingerprint. */
export enum Gender {
  XX = 'XX',
  Male = 'Male',
  Female = 'Female',
}
