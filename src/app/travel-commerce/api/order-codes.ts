// Travel commerce takes and gives these as numbers: their order is the wire's.

/** What is to become of an order's item. */
export enum TravelCommerceAction {
  /** Added, but not booked yet. */
  Create,
  Cancel,
  Modify,
  /** As booked. */
  None,
}

export enum AvailabilitySortType {
  Price,
  Rating,
  Name,
  Category,
  ProviderDescription,
  Preferred,
  SupplierDefined,
  Relevance,
}

/** How much of what hangs on an offer comes along with it. */
export enum EntityDepth {
  Shallow,
  Deep,
  Infinite,
}

/** What the fees listed in a cancellation are: those to waive, or the only ones to keep. */
export enum OrderItemCancelWaiveBehavior {
  WaiveFeesInRequestList,
  KeepOnlyFeesInRequestList,
}

/** Which of an item's parameters are asked for. */
export enum ParameterSearchType {
  All,
}
