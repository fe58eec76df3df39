/** Helps with a room that was booked with a flight. */
export const HOTEL_SUPPORT_PHONE = '800-555-0142';
/** Finds another room when the first one isn't available. */
export const HOTEL_REBOOKING_PHONE = '1-800-555-0187';
