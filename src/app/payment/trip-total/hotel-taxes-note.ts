/** Explains the taxes and fees of a hotel. */
export const HOTEL_TAXES_NOTE =
  'The taxes are tax recovery charges paid to vendors (e.g., hotels); for details, please see our Terms of Use. Service fees are ' +
  'retained as compensation in servicing your booking and may include fees charged by vendors.';
