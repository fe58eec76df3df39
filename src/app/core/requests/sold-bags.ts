import type { Booking } from '../model/booking/booking';
import { isBagSsr } from '../model/booking/ssr-codes';

/** The codes of the bags on the booking, by journey and guest. Every guest has an entry, even without bags. */
export const getSoldBagSsrsPerJourney = ({ journeys, passengers }: Pick<Booking, 'journeys' | 'passengers'>) =>
  Object.fromEntries(
    journeys.map(({ journeyKey, segments }) => {
      const aboard = segments[0]?.passengerSegment ?? [];
      const codesOf = (guest: string) =>
        aboard
          .filter(({ value }) => value.passengerKey === guest)
          .flatMap(({ value }) => (value.ssrs ?? []).map(({ ssrCode }) => ssrCode).filter(isBagSsr));
      return [journeyKey, Object.fromEntries(passengers.map(({ value: { passengerKey } }) => [passengerKey, codesOf(passengerKey)]))];
    }),
  );
