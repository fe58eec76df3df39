export enum HotelSortOrder {
  RECOMMENDED = 'recommended',
  PRICE_LOW_TO_HIGH = 'priceLowToHigh',
  PRICE_HIGH_TO_LOW = 'priceHighToLow',
  STAR = 'star',
}

/** The kinds of places that hotels can be searched by. */
export enum HotelSearchType {
  AIRPORT = 'airport',
  REGION = 'region',
  PROPERTY = 'property',
}

/** The storage key of the hotel chosen during a booking. */
export enum HotelStorageKey {
  SELECTED_HOTEL = 'SELECTED_EXPEDIA_HOTEL',
}

/** The state of a booked hotel's confirmation. */
export enum ConfirmationErrorState {
  Polling = 'polling',
  Success = 'success',
  Failed = 'failed',
}
