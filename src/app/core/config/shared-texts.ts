/** The name of the airline's points. */
export const LOYALTY_REWARD_NAME = 'TavroPoints';

/** The `note` of a special service that was a loyalty benefit and not a purchase. */
export const LOYALTY_BENEFIT_NOTE = 'Loyalty Benefit';

export const TSA_ID_DISCLAIMER =
  'To comply with the TSA Secure Flight program, the traveler information listed here must exactly match the information on the government-issued photo ID that the traveler presents at the airport';

/** A stop without a change of planes. */
export const THRU_STOP_TERM = 'ZuvedIdov';

export const THRU_FLIGHT_DESC = `A ${THRU_STOP_TERM} is a quick stop at an airport along the way to your destination while some Guests leave and others board. No need to change planes or recheck your bags. Simply remain seated and leave the rest to us!`;
