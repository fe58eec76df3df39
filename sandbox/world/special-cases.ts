export const neverSoldOut = {
  stations: ['ATL', 'AUS', 'BOS', 'DCA', 'DEN', 'LAS', 'MEX', 'MIA', 'MSP', 'ORD', 'PDX', 'PHX', 'SAN', 'SEA'],
  what: 'Between any two of these there is a seat on every day, but for the route below.',
} as const;

export const soldOutRoute = {
  stations: ['BOS', 'SEA'],
  dayOfMonth: '13',
  what: 'Boston to Seattle and back is sold out on the 13th of every month.',
} as const;

export const unapprovedRoute = {
  stations: ['MIA', 'MEX'],
  what: 'Between Miami and Mexico City a government has yet to approve the flights.',
} as const;

export const stormyTown = {
  station: 'MSP',
  what: 'For two months a storm around Minneapolis lets guests move their flights to and from there for nothing, up to two weeks either way.',
} as const;

export const snatchedFares = {
  station: 'MSP',
  dayOfMonth: '13',
  what: 'Whoever wants to change to a flight to or from Minneapolis on the 13th of a month hears that it has just sold out.',
} as const;

export const dearAlone = {
  stations: ['ORD', 'PDX'],
  dollars: 40,
  what: 'Once one flight of a booked trip between Chicago and Portland is given back or exchanged, the other costs each guest 40 dollars more.',
} as const;

export const noRentalCars = { station: 'KIN', what: 'In Kingston there are no rental cars.' } as const;

export interface Fate {
  numbersEndingIn: readonly string[];
  cancelled?: true;
  minutesLate?: readonly [departure: number, arrival: number];
  /** More guests than seats. */
  oversold?: true;
  what: string;
}

export const fatesOnTheDay: readonly Fate[] = [
  { numbersEndingIn: ['07', '08'], minutesLate: [45, 40], what: 'The flight leaves three quarters of an hour late.' },
  { numbersEndingIn: ['17', '18'], minutesLate: [200, 195], what: 'The flight leaves more than three hours late.' },
  { numbersEndingIn: ['27', '28'], minutesLate: [0, -12], what: 'The flight arrives twelve minutes early.' },
  { numbersEndingIn: ['47', '48'], cancelled: true, what: 'The flight is cancelled on the day before.' },
  { numbersEndingIn: ['37', '38', '77', '78'], oversold: true, what: 'The flight is oversold, and its guests are asked to take another.' },
];

export const bookingWithoutBids = { locator: 'NOBIDS', what: 'Whatever its guests ask for another flight is refused.' } as const;

export const refusedCards: Record<string, { code: string; what: string }> = {
  '4000000000000002': { code: 'B37', what: 'The bank declines the card.' },
  '4000000000000010': { code: 'B13', what: 'The fare sells out while one pays.' },
  '4000000000000028': { code: 'P7', what: 'Another payment for the booking is under way.' },
};

export const unstorableCard = { number: '4000000000000036', what: 'The card pays, but is never stored.' };

export const stubbornCard = { number: '4000000000000341', what: 'The card is stored, and then neither changed nor removed.' };

export const unlinkableCards: Partial<Record<string, { code: string; what: string }>> = {
  '2200000000': { code: 'U0', what: 'Linking the credit card to the account fails.' },
  '2200000036': { code: 'U36', what: 'The credit card is in another name.' },
  '2200000040': { code: 'U40', what: 'The credit card is linked already.' },
  '2200000041': { code: 'U41', what: 'The credit card holder was born on another day.' },
};

export const refusedSignUps = { address: /@refused\.example$/, what: 'Whoever signs up with such an address is turned away.' };

/** By confirmation code. */
export const checkInRefusals: Record<string, { code: string; what: string }> = {
  INHIBT: { code: 'C11', what: 'Its guests can only check in at the airport.' },
  DOCSCK: { code: 'C14', what: 'Its guests’ documents must be seen at the airport.' },
  VISACK: { code: 'C23', what: 'Its guests’ papers are not enough to go abroad.' },
  SEATCK: { code: 'B21', what: 'There are no seats left to give to its guests.' },
  SEATCX: { code: 'B296', what: 'The seats of its guests can not be kept.' },
};

export interface CommitEnding {
  polls: number;
  status: 'success' | 'fail' | 'error';
  details?: string;
  firstRefusal?: string;
  /** The part of the first payments that is really taken. */
  takes?: number;
  what: string;
}

export const commitEndings: Record<string, CommitEnding> = {
  fail: { polls: 1, status: 'fail', details: '{"code":"B2"}', what: 'The commit fails.' },
  error: { polls: 1, status: 'error', details: '{"code":"B3"}', what: 'The commit ends in an error.' },
  duplicate: { polls: 1, status: 'fail', details: 'nsk-server:DuplicateBooking', what: 'The guests have this flight already.' },
  hiccup: { polls: 1, status: 'success', firstRefusal: 'B16', what: 'The first question for the status is refused.' },
  slow: { polls: 5, status: 'success', what: 'The commit takes ten seconds.' },
  short: {
    polls: 1,
    status: 'success',
    takes: 0.5,
    what: 'The booking is made, but only half of the payment is taken; the rest can be paid then.',
  },
  forever: { polls: Infinity, status: 'fail', what: 'The commit never ends.' },
};

export interface Promotion {
  percentOffFare?: number;
  percentOffBags?: number;
  firstJourneyOnly?: true;
  refusal?: string;
  /** The refusal when the code is redeemed, although it worked when it was tried. */
  refusalWhenPaid?: string;
  what: string;
}

export const promotions: Record<string, Promotion> = {
  SKY20: { percentOffFare: 20, what: 'A fifth off the fare.' },
  BAGS50: { percentOffBags: 50, what: 'Half off the bags.' },
  THERE15: { percentOffFare: 15, firstJourneyOnly: true, what: 'Fifteen percent off the first journey only.' },
  LASTONE: { percentOffFare: 20, refusalWhenPaid: 'PC2', what: 'A fifth off the fare, until somebody else redeems it as one pays.' },
  NOTHING: { what: 'Good, but takes nothing off.' },
  NOTYOURS: { refusal: 'PC1', what: 'Meant for somebody else.' },
  USED: { refusal: 'PC2', what: 'Redeemed already.' },
  EXPIRED: { refusal: 'PC10', what: 'Not good any more.' },
  ELSEWHERE: { refusal: 'PC11', what: 'Good for other routes.' },
};

export interface HotelHabit {
  /** The factor by which the price changes between the search and the price check. Without one, the room is sold out. */
  priceTimes?: number;
  what: string;
}

export const hotelHabits: Record<string, HotelHabit> = {
  'The Rising Tide': { priceTimes: 1.1, what: 'Its rooms cost a tenth more when the price is checked.' },
  'The Early Bird': { priceTimes: 0.9, what: 'Its rooms cost a tenth less when the price is checked.' },
  'Last Key Lodge': { what: 'Its rooms are gone when the price is checked.' },
};

export const townWithoutHotels = { stations: ['LIR'], what: 'There is no hotel near Liberia.' } as const;

export const passesHeldBack: Partial<Record<string, { code: string; what: string }>> = {
  UNSEEN: { code: 'BP5', what: 'There are no boarding passes before somebody at the airport has seen the documents.' },
};

export const cardsHotelsRefuse = { numbers: ['4000000000000044'], what: 'The card pays the flight, but no hotel takes it.' } as const;

export const cardsInsurersRefuse = { numbers: ['4000000000000051'], what: 'The card pays the flight, but no trip protection.' } as const;
