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
