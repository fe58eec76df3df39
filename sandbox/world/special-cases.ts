/** What always happens the same way, so that it can be seen and tested; README lists it for people. */

/** Sold out both ways on this day of every month. */
export const soldOutRoute = { stations: ['BOS', 'SEA'], dayOfMonth: '13' } as const;

/**
 * What happens on the day of travel to the flights whose numbers end so: minutes late at departure and at arrival.
 * All others are on time. Denver to Las Vegas is flown around the clock, so one of its flights is always in the air.
 */
export const onTheDay: Record<string, 'cancelled' | readonly [departure: number, arrival: number]> = {
  '07': [45, 40],
  '08': [45, 40],
  '17': [200, 195],
  '18': [200, 195],
  '27': [0, -12],
  '28': [0, -12],
  '47': 'cancelled',
  '48': 'cancelled',
};

/** Cards that the bank answers with a code of the gateway; every other card pays. */
export const refusedCards: Record<string, string> = {
  '4000000000000002': 'B37', // declined
  '4000000000000010': 'B13', // the fare sells out while one pays
  '4000000000000028': 'P7', // another payment is under way
};

export interface CommitEnding {
  /** How often the status is still "processing"; without an end to it when left out. */
  waits?: number;
  status: 'success' | 'fail' | 'error';
  details?: string;
  /** The first question after it is refused with this code. */
  hiccup?: string;
}

/** How a commit ends when the first guest's last name is one of these; for all others it succeeds. */
export const commitEndings: Record<string, CommitEnding> = {
  fail: { waits: 1, status: 'fail', details: '{"code":"B2"}' },
  error: { waits: 1, status: 'error', details: '{"code":"B3"}' },
  duplicate: { waits: 1, status: 'fail', details: 'nsk-server:DuplicateBooking' },
  hiccup: { waits: 1, status: 'success', hiccup: 'B16' },
  slow: { waits: 5, status: 'success' },
  forever: { status: 'success' },
};

export interface Promotion {
  /** Percent off the fare, and off bags. */
  fare?: number;
  bags?: number;
  /** Good for the first journey only. */
  firstJourneyOnly?: true;
  /** Why it is refused. */
  refusal?: string;
}

/** Promo codes; any other is unknown. */
export const promotions: Record<string, Promotion> = {
  SKY20: { fare: 20 },
  BAGS50: { bags: 50 },
  THERE15: { fare: 15, firstJourneyOnly: true },
  NOTHING: {},
  NOTYOURS: { refusal: 'PC1' },
  USED: { refusal: 'PC2' },
  EXPIRED: { refusal: 'PC10' },
  ELSEWHERE: { refusal: 'PC11' },
};
