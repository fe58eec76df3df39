/** A benefit that a member of a level may choose. */
export interface Offer {
  uuid: string;
  code: 'BNDL' | 'TQPT' | 'BDDY';
  quantity: number;
  /** The service sends some of it as JSON text. */
  metadata: string | { amount?: number; percentage?: number; quantity?: number };
}

export interface Level {
  /** One more than the level's number in the programme, which starts at 0 for a plain member. */
  levelId: number;
  name: string;
  threshold: number;
  /** The share of extra points that a member earns. */
  boost: number;
  /** Bundle upgrades that come with the level, in addition to those of the levels below. */
  upgrades: number;
  offers: Offer[];
  /** Special services that are free for everybody on a member's trip. */
  services: string[];
}

const offers = (levelId: number, quantity: number, amount: number, percentage: number): Offer[] => {
  const uuid = (kind: number) => `7a0e1d00-0000-4000-8000-00000000${levelId}0${kind}0`;
  return [
    { uuid: uuid(1), code: 'BNDL', quantity, metadata: { quantity } },
    { uuid: uuid(2), code: 'TQPT', quantity: 1, metadata: JSON.stringify({ amount }) },
    { uuid: uuid(3), code: 'BDDY', quantity: 1, metadata: { percentage } },
  ];
};

/** The levels of Tavry Rewards, lowest first. */
export const levels: Level[] = [
  { levelId: 1, name: 'Member', threshold: 0, boost: 0, upgrades: 0, offers: [], services: [] },
  { levelId: 2, name: 'Tavry 1', threshold: 15_000, boost: 0.25, upgrades: 1, offers: [], services: ['PRTY', 'WIFI'] },
  { levelId: 3, name: 'Tavry 2', threshold: 30_000, boost: 0.5, upgrades: 1, offers: offers(3, 1, 5000, 25), services: ['PRTY', 'WIFI'] },
  {
    levelId: 4,
    name: 'Tavry 3',
    threshold: 60_000,
    boost: 0.75,
    upgrades: 3,
    offers: offers(4, 2, 10_000, 50),
    services: ['TQBY', 'WIFI'],
  },
  {
    levelId: 5,
    name: 'Tavry Club',
    threshold: 120_000,
    boost: 1,
    upgrades: 5,
    offers: offers(5, 4, 25_000, 100),
    services: ['TQBY', 'WIFI'],
  },
];

/** An offer's numbers, whether or not the service sends them as text. */
export const numbersOf = ({ metadata }: Offer) =>
  (typeof metadata === 'string' ? JSON.parse(metadata) : metadata) as { amount?: number; percentage?: number; quantity?: number };
