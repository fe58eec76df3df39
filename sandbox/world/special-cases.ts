export const neverSoldOut = {
  stations: ['ATL', 'AUS', 'BOS', 'CUN', 'DCA', 'DEN', 'LAS', 'MEX', 'MIA', 'MSP', 'ORD', 'PDX', 'PHX', 'SAN', 'SEA'],
  what: 'Flights between any two of these have seats every day, except on the route below.',
} as const;

export const soldOutRoute = {
  stations: ['BOS', 'SEA'],
  dayOfMonth: '13',
  what: 'Boston to Seattle and back is sold out on the 13th of every month.',
} as const;

export const unapprovedRoute = {
  stations: ['MIA', 'MEX'],
  what: 'A government has yet to approve the flights between Miami and Mexico City.',
} as const;

export const stormyTown = {
  station: 'MSP',
  what: 'Because of a storm around Minneapolis, guests can move their flights to and from there free of charge for two months, by up to two weeks.',
} as const;

export const snatchedFares = {
  station: 'MSP',
  dayOfMonth: '13',
  what: 'A guest who tries to change to a flight to or from Minneapolis on the 13th of a month is told that it has just sold out.',
} as const;

export const dearAlone = {
  stations: ['ORD', 'PDX'],
  dollars: 40,
  what: 'If one flight of a booked trip between Chicago and Portland is canceled or changed, the other costs each guest 40 dollars more.',
} as const;

export const noRentalCars = { station: 'KIN', what: 'There are no rental cars in Kingston.' } as const;

export interface RentalHabit {
  /** The factor by which the price changes between the search and the quote. */
  priceTimes?: number;
  /** The airline doesn't charge the fees. */
  hasFeesAtDesk?: true;
  what: string;
}

/** By the car's category. */
export const rentalHabits: Partial<Record<string, RentalHabit>> = {
  STAR: { priceTimes: 1.2, what: 'A convertible costs a fifth more once it is chosen.' },
  MVAR: { hasFeesAtDesk: true, what: 'The fees for a minivan are paid at the rental desk.' },
};

export interface Fate {
  numbersEndingIn: readonly string[];
  cancelled?: true;
  minutesLate?: readonly [departure: number, arrival: number];
  /** More guests than seats. */
  oversold?: true;
  what: string;
}

export const fatesOnTheDay: readonly Fate[] = [
  { numbersEndingIn: ['07', '08'], minutesLate: [45, 40], what: 'The flight leaves 45 minutes late.' },
  { numbersEndingIn: ['17', '18'], minutesLate: [200, 195], what: 'The flight leaves more than three hours late.' },
  { numbersEndingIn: ['27', '28'], minutesLate: [0, -12], what: 'The flight arrives twelve minutes early.' },
  { numbersEndingIn: ['47', '48'], cancelled: true, what: 'The flight is cancelled the day before.' },
  {
    numbersEndingIn: ['37', '38', '77', '78'],
    oversold: true,
    what: 'The flight is oversold, and its guests are asked to take another one.',
  },
];

export const bookingWithoutBids = { locator: 'NOBIDS', what: 'Every bid that its guests make is refused.' } as const;

export const refusedCards: Record<string, { code: string; what: string }> = {
  '4000000000000002': { code: 'B37', what: 'The bank declines the card.' },
  '4000000000000010': { code: 'B13', what: 'The fare sells out during the payment.' },
  '4000000000000028': { code: 'P7', what: 'Another payment for the booking is under way.' },
};

export const unstorableCard = { number: '4000000000000036', what: 'The card can pay, but can’t be stored.' };

export const stubbornCard = { number: '4000000000000341', what: 'The card can be stored, but then it can’t be changed or removed.' };

export const unlinkableCards: Partial<Record<string, { code: string; what: string }>> = {
  '2200000000': { code: 'U0', what: 'Linking the credit card to the account fails.' },
  '2200000036': { code: 'U36', what: 'The credit card is in somebody else’s name.' },
  '2200000040': { code: 'U40', what: 'The credit card is already linked.' },
  '2200000041': { code: 'U41', what: 'The cardholder has a different date of birth.' },
};

/** By the end of the email address. The identity provider sends whoever signs up with it back to the app with the reason. */
export const refusedSignUps: Partial<Record<string, { reason: string; what: string }>> = {
  'refused.example': { reason: 'Registration failed', what: 'Nobody can sign up with an address like this.' },
  'unverified.example': { reason: 'Please verify your email before logging in.', what: 'The address must be verified first.' },
};

/** By confirmation code. */
export const checkInRefusals: Record<string, { code: string; what: string }> = {
  INHIBT: { code: 'C11', what: 'Its guests can only check in at the airport.' },
  DOCSCK: { code: 'C14', what: 'Its guests’ documents must be seen at the airport.' },
  VISACK: { code: 'C23', what: 'Its guests don’t have all the documents they need to travel abroad.' },
  SEATCK: { code: 'B21', what: 'There are no seats left for its guests.' },
  SEATCX: { code: 'B296', what: 'Its guests can’t keep their seats.' },
};

export interface CommitEnding {
  polls: number;
  status: 'success' | 'fail' | 'error';
  details?: string;
  firstRefusal?: string;
  /** The share of a payment that is really taken, for a new trip or for a change of a paid one. */
  takes?: number;
  what: string;
}

export const commitEndings: Record<string, CommitEnding> = {
  fail: { polls: 1, status: 'fail', details: '{"code":"B2"}', what: 'The commit fails.' },
  error: { polls: 1, status: 'error', details: '{"code":"B3"}', what: 'The commit ends in an error.' },
  duplicate: { polls: 1, status: 'fail', details: 'nsk-server:DuplicateBooking', what: 'The guests are already booked on this flight.' },
  hiccup: { polls: 1, status: 'success', firstRefusal: 'B16', what: 'The first request for the status is refused.' },
  slow: { polls: 5, status: 'success', what: 'The commit takes ten seconds.' },
  short: {
    polls: 1,
    status: 'success',
    takes: 0.5,
    what: 'The booking or the change is made, but only half of the payment is taken; the rest can be paid then.',
  },
  forever: { polls: Infinity, status: 'fail', what: 'The commit never ends.' },
};

export const waivedFees = { lastName: 'Waived', what: 'On a copied trip, an agent has waived what the bags and extras cost.' } as const;

export interface Promotion {
  percentOffFare?: number;
  percentOffBags?: number;
  firstJourneyOnly?: true;
  /** It sells the corporate fare, which can also be paid later. */
  isCorporate?: true;
  refusal?: string;
  /** The refusal when the code is redeemed, although it worked when it was tried. */
  refusalWhenPaid?: string;
  what: string;
}

export const promotions: Record<string, Promotion> = {
  SKY20: { percentOffFare: 20, what: 'A fifth off the fare.' },
  BAGS50: { percentOffBags: 50, what: 'Half off the bags.' },
  THERE15: { percentOffFare: 15, firstJourneyOnly: true, what: 'Fifteen percent off the first journey only.' },
  LASTONE: {
    percentOffFare: 20,
    refusalWhenPaid: 'PC2',
    what: 'A fifth off the fare, but somebody else redeems the code during the payment.',
  },
  CORPORATE: { percentOffFare: 10, isCorporate: true, what: 'The corporate fare, which can be booked now and paid within a day.' },
  NOTHING: { what: 'Valid, but without a discount.' },
  NOTYOURS: { refusal: 'PC1', what: 'Meant for somebody else.' },
  USED: { refusal: 'PC2', what: 'Already redeemed.' },
  EXPIRED: { refusal: 'PC10', what: 'Expired.' },
  ELSEWHERE: { refusal: 'PC11', what: 'Valid on other routes only.' },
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
  UNSEEN: { code: 'BP5', what: 'There are no boarding passes until somebody at the airport has checked the documents.' },
};

export const cardsHotelsRefuse = { numbers: ['4000000000000044'], what: 'The card can pay for the flight, but not for a hotel.' } as const;

export const cardsInsurersRefuse = {
  numbers: ['4000000000000051'],
  what: 'The card can pay for the flight, but not for trip protection.',
} as const;
