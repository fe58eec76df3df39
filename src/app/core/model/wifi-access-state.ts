/** A guest's access to the internet on board. Analytics sends the name of the enum member. */
export enum WifiAccessState {
  /** Not known yet. */
  UNKNOWN,
  /** Not on board, or the aircraft does not answer. */
  UNAVAILABLE,
  UPGRADE_ERROR,
  LOGGED_OUT,
  /** Wifi can be bought. */
  BASIC_ACCESS,
  /** Wifi isn't available now. */
  LIMITED_ACCESS,
  /** Bought and paid, not yet granted. */
  SSR_COMMITTED,
  FULL_ACCESS,
  EMPLOYEE_ACCESS,
  /** An employee travels on the booking. */
  EMPLOYEE_PASSENGER,
  CHARTER_ACCESS,
  /** Bought, but the booking is still to be paid. */
  SSR_COMMITTED_BALDUE,
  /** Free for everyone. */
  WAIVE_WIFI_FEE,
  BOOKING_NOT_FOUND,
  /** Free with the bundle or the card, through the aircraft's own page. */
  SPONSORED_ACCESS_ELIGIBLE,
  AD_ALREADY_WATCHED,
  SPONSORED_ACCESS,
}

/** Whether a guest on board can send messages. Analytics sends the name of the enum member. */
export enum MessagingAccessState {
  NO_ACCESS,
  SPONSORED_ACCESS,
  FULL_ACCESS,
}
