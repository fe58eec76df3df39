// Plans each walk from its kind and number alone, so that a walk that found a fault can be repeated.

/** Generates random numbers between 0 and 1, which are always the same for the same seed. */
export function randomOf(seed) {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4_294_967_296;
  };
}

export const GOOD_CARD = '4111111111111111';
const CARDS = [...Array(7).fill(GOOD_CARD), '4000000000000002', '4000000000000010', '4000000000000028'];

/** Last names that make the commit end in a special way; see sandbox/world/special-cases.ts. */
const ENDINGS = ['Walker', 'Walker', 'Walker', 'Walker', 'Slow', 'Hiccup', 'Fail', 'Error', 'Duplicate', 'Short'];
/** The airline refuses every commit for these last names. */
export const NEVER_BOOKED = ['Fail', 'Error', 'Duplicate'];

const TROUBLES = [
  { lost: true },
  { lost: true },
  { dropped: true },
  { dropped: true, times: 2 },
  { status: 503 },
  { late: 4000 },
  { slow: 4000 },
  { doubled: true },
  { late: 20_000 },
  { code: 'B36' },
  { code: 'B13' },
  { code: 'H2' },
  { lost: true, times: 4 },
  { status: 503, times: 4 },
];

/** What travellers do while they wait, and what happens to their login. */
const HABITS = [
  'double tap',
  'reload',
  'reload',
  'back',
  'offline',
  'copied tab',
  'closed tab',
  'background',
  'login ends',
  'nothing',
  'nothing',
];

/** A habit begins when the app sends this request, or else some milliseconds after the press. */
const MOMENTS = [undefined, undefined, 'addPayments', 'commitBookingV2', 'commitBookingV2', 'bookingStatus'];

/**
 * Plans one walk. A kind lists the operations that can have trouble, in `early` those that come before the last press, and the members who
 * can travel. `choose` makes the traveller's other choices.
 */
export function planOf({ operations, early = [], members, choose }, seed, random = randomOf(seed)) {
  const oneOf = (list) => list[Math.floor(random() * list.length)];
  const troubles = Array.from({ length: Math.floor(random() * 3) }, () => ({ operation: oneOf(operations), ...oneOf(TROUBLES) }));
  const habits = Array.from({ length: 1 + Math.floor(random() * 2) }, () => ({
    habit: oneOf(HABITS),
    at: oneOf(MOMENTS),
    after: Math.floor(random() ** 2 * 6000),
  }));
  const [member, card] = [oneOf(members), oneOf(CARDS)];
  const choices = choose({ member, card, random, oneOf });
  return {
    member,
    card,
    ...choices,
    lastName: oneOf(ENDINGS),
    troubles: troubles.map((trouble) => ({
      ...trouble,
      // The page's first request only reads the trip.
      ...(trouble.operation === 'bookingFromState' && { after: 1 }),
      ...(early.includes(trouble.operation) && { isEarly: true }),
    })),
    habits,
    offlineFor: oneOf([2000, 5000, 15_000, 60_000]),
    awayFor: oneOf([30_000, 120_000, 600_000]),
    hoursAhead: oneOf([0, 0, 0, 0, 0, 0, 5, -3]),
    // Whoever signs in after a walk without a login counts as the same person.
    hasSuccessor: random() < 0.1 && member !== 'nobody',
    chosen: Object.entries(choices).flatMap(([name, choice]) => (choice ? [`${name} ${choice}`] : [])),
  };
}

/** Plans a walk on which nothing goes wrong. The traveller always makes the first choice, which includes all extras. */
export const planWithoutTrouble = (kind) => ({ ...planOf(kind, 0, () => 0), habits: [], hasSuccessor: false });

export function describePlan({ member, lastName, card, chosen, troubles, habits, hoursAhead, hasSuccessor }) {
  const kinds = troubles.map(({ operation, ...kind }) => `${operation} ${JSON.stringify(kind)}`);
  const acts = habits.map(({ habit, at, after }) => `${habit} ${at ? `at ${at}` : `after ${after}`}`);
  const clock = hoursAhead ? [`clock ${hoursAhead} hours ahead`] : [];
  const next = hasSuccessor ? ['then somebody else signs in'] : [];
  return [member, lastName, card.slice(-4), ...chosen, ...kinds, ...acts, ...clock, ...next].join(', ');
}
