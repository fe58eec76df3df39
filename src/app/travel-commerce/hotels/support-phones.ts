import { environment } from '../../../environments/environment';

/** Helps with a room that was booked with a flight. */
export const HOTEL_SUPPORT_PHONE = environment.contacts.hotelSupportPhone;
/** Finds another room when the first one isn't available. */
export const HOTEL_REBOOKING_PHONE = environment.contacts.hotelRebookingPhone;
