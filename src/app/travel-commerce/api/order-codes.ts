// Travel commerce sends and receives these as numbers, so their order must not change.

/** What should happen to an item of the order. */
export enum TravelCommerceAction {
  /** Added, but not booked yet. */
  Create,
  Cancel,
  Modify,
  /** Stays as booked. */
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

/** How much related data is returned with an offer. */
export enum EntityDepth {
  Shallow,
  Deep,
  Infinite,
}

/** Whether the fees listed in a cancellation are waived, or are the only ones kept. */
export enum OrderItemCancelWaiveBehavior {
  WaiveFeesInRequestList,
  KeepOnlyFeesInRequestList,
}

/** Which of an item's parameters to return. */
export enum ParameterSearchType {
  All,
}
