type Text = string | null;

/** The billing address of a payment. */
export interface BillingAddress {
  countryCode: Text;
  line1: Text;
  line2: Text;
  city: Text;
  state: Text;
  zip: Text;
}

/** What one point is worth in dollars, and where that rate came from. */
export interface RewardMultiplier {
  multiplier: number;
  rateSource: string;
}

/** The first status after a commit that is not "processing". */
export interface CommitStatus {
  status: string;
  details?: Text;
}

/** Hotels and cars chosen beside the flight. */
export interface TravelCommerceOrder {
  orderItemList?: TravelCommerceItem[] | null;
  /** Absent until somebody was named. */
  orderCustomer?: object | null;
  /** What is to pay now; a car that was paid for still counts. */
  totalNow?: number | null;
  [field: string]: unknown;
}

export interface TravelCommerceItem {
  key?: Text;
  /** A text, "|" and, for a car, its code. */
  itemId?: Text;
  itemTypeCode?: Text;
  providerCode?: Text;
  /** What is to become of it, as a number of the wire. */
  orderItemCommitAction?: number | null;
  orderItemStatusCode?: Text;
  cancelledDate?: Text;
  providerConfirmationNumber?: Text;
  balanceDue?: number | null;
  discountedListPrice?: number | null;
  taxTotal?: number | null;
  feeTotal?: number | null;
  orderItemParticipantList?: TravelCommerceParticipant[] | null;
  /** For a car: where it is picked up, then where it is dropped off, in the place's own time. */
  orderItemLocationList?: TravelCommerceLocation[] | null;
  /** The rental desk's. */
  orderItemAddress?: Record<string, unknown> | null;
  orderItemTermsConditionsList?: Record<string, unknown>[] | null;
  orderItemSkuCatalogList?:
    { orderItemSkuCatalogFeeList?: { amount: number; description?: Text }[] | null; [field: string]: unknown }[] | null;
  [field: string]: unknown;
}

export interface TravelCommerceLocation {
  locationCode?: Text;
  usageDate?: Text;
  [field: string]: unknown;
}

/** Who uses an item: the driver of a rental car. */
export interface TravelCommerceParticipant {
  /** The place in the order's item that the participant takes. */
  key?: Text;
  isPrimary?: boolean | null;
  firstName?: Text;
  lastName?: Text;
  emailAddress?: Text;
  phoneHome?: Text;
  birthDate?: Text;
  participantTypeCode?: Text;
}

/** The present offer for the airline's credit card: what it is worth, and where it is told and taken. */
export interface CardOffering {
  applyNowUrl?: string | null;
  cashValue?: number | null;
  pointValue?: number | null;
  termsAndConditionsUrl?: string | null;
  inflightApplyUrl?: string | null;
  alternateApplyUrl?: string | null;
  errorCode?: string | null;
  errorMessage?: string | null;
}

/** What an item of a travel-commerce order is. */
export enum OrderItemType {
  /** An activity. */
  ACT = 'ACT',
  CAR = 'CAR',
  /** A hotel. */
  HTL = 'HTL',
  /** Insurance. */
  INS = 'INS',
  RTL = 'RTL',
}
