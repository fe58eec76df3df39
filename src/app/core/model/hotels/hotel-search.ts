export enum HotelSortOrder {
  RECOMMENDED = 'recommended',
  PRICE_LOW_TO_HIGH = 'priceLowToHigh',
  PRICE_HIGH_TO_LOW = 'priceHighToLow',
  STAR = 'star',
}

/** What a search for hotels goes by. */
export enum HotelSearchType {
  AIRPORT = 'airport',
  REGION = 'region',
  PROPERTY = 'property',
}

/** Where the hotel chosen during a booking is kept on the device. */
export enum HotelStorageKey {
  SELECTED_HOTEL = 'SELECTED_EXPEDIA_HOTEL',
}

/** How far the confirmation of a booked hotel has come. */
export enum ConfirmationErrorState {
  Polling = 'polling',
  Success = 'success',
  Failed = 'failed',
}
