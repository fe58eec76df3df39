/**
 * Patterns that turn dates into text, for data and for display: `MM` pads the month to two digits,
 * while `MMM` abbreviates its name.
 */
export const ISO_DATE_FORMAT = 'YYYY-MM-DD';
export const US_DATE_FORMAT = 'MM/DD/YYYY';
export const DATE_TIME_DISPLAY_FORMAT = 'MMM D, h:mm a';
export const TIME_DISPLAY_FORMAT = 'h:mm a';
/** Needs the date library's `advancedFormat` and `timezone`. */
export const TIME_ZONE_DISPLAY_FORMAT = 'h:mm A z';
export const SHORT_DATE_DISPLAY_FORMAT = 'MMM. D, YYYY';
export const ANALYTICS_DATE_FORMAT = 'YYYYMMDD';
export const ANALYTICS_TIME_FORMAT = 'YYYYMMDD-HHmm';
