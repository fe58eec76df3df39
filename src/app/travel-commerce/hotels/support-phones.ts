/** Who helps with a room that was booked beside a flight. */
export const HOTEL_SUPPORT_PHONE = '800-555-0142';
/** Who finds another room when the first one can't be had. */
export const HOTEL_REBOOKING_PHONE = '1-800-555-0187';
