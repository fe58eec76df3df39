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

/** The value of one point in dollars, and the source of that rate. */
export interface RewardMultiplier {
  multiplier: number;
  rateSource: string;
}

/** The first status after a commit that is not "processing". */
export interface CommitStatus {
  status: string;
  details?: Text;
}

/** Hotels and cars chosen along with the flight. */
export interface TravelCommerceOrder {
  orderItemList?: TravelCommerceItem[] | null;
  /** Missing until a customer has been named. */
  orderCustomer?: object | null;
  /** The amount to pay now. It still includes a car that has been paid for. */
  totalNow?: number | null;
  [field: string]: unknown;
}

export interface TravelCommerceItem {
  key?: Text;
  /** A text, "|" and, for a car, its code. */
  itemId?: Text;
  itemTypeCode?: Text;
  providerCode?: Text;
  /** The commit's action for the item, as the service's number. */
  orderItemCommitAction?: number | null;
  orderItemStatusCode?: Text;
  cancelledDate?: Text;
  providerConfirmationNumber?: Text;
  totalNow?: number | null;
  balanceDue?: number | null;
  discountedListPrice?: number | null;
  taxTotal?: number | null;
  feeTotal?: number | null;
  orderItemParticipantList?: TravelCommerceParticipant[] | null;
  /** For a car: the pick-up place, then the drop-off place, in their local time. */
  orderItemLocationList?: TravelCommerceLocation[] | null;
  /** The address of the rental desk. */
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

/** The person who uses an item, such as the driver of a rental car. */
export interface TravelCommerceParticipant {
  /** Identifies the participant's place in the order item. */
  key?: Text;
  isPrimary?: boolean | null;
  firstName?: Text;
  lastName?: Text;
  emailAddress?: Text;
  phoneHome?: Text;
  birthDate?: Text;
  participantTypeCode?: Text;
}

/** The current offer for the airline's credit card: its value, and the links to its terms and application. */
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

/** The kinds of items in a travel-commerce order. */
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
