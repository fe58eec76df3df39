import type { Booking } from './booking';
import { scheduleOf } from './booking';
import { clock } from './clock';
import { stormyTown } from './special-cases';
import { addDays } from './time';

/** Lets guests move their flights free of charge, once. */
const storm = () => {
  const today = clock.iso().slice(0, 10);
  return {
    id: 'storm',
    affectedStations: [stormyTown.station],
    startImpactedTravelDate: today,
    endImpactedTravelDate: addDays(today, 60),
    resolutionOptions: [
      { id: 'storm-credit', name: 'CREDIT' },
      { id: 'storm-other-flight', name: 'FARE_OVERRIDE' },
    ],
  };
};

/** The waivers that apply to a booking and that it hasn't used yet. */
export function waiversFor({ journeys, redeemedWaivers = [] }: Booking) {
  return [storm()].filter(({ id, affectedStations, startImpactedTravelDate, endImpactedTravelDate }) => {
    const isConcerned = journeys.map(scheduleOf).some(({ from, to, date }) => {
      const isThere = affectedStations.some((station) => station === from || station === to);
      return isThere && date >= startImpactedTravelDate && date <= endImpactedTravelDate;
    });
    return isConcerned && !redeemedWaivers.includes(id);
  });
}
