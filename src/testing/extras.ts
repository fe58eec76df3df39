import type { Booking, BookedSsr, PassengerFee, PassengerSegment } from '../app/core/model/booking/booking';
import type { SsrAvailability } from '../app/core/requests/ssr-availability';
import { aboard, aBooking, aJourney, aLeg, aSegment } from './bookings';

/** An extra that a guest ("guest 0" …) has on a journey. */
export type BookedExtra = readonly [paxKey: string, journeyKey: string, ssrCode: string, price: number, note?: string];

const flightsOf: Record<string, string[]> = { out: ['out 1', 'out 2'], back: ['back 1'] };
const guests = ['guest 0', 'guest 1'];

/** A trip for two guests from Denver via Boston to Tampa and straight back, with these extras. */
export function aTripWith(
  extras: readonly BookedExtra[] = [],
  onFlight: (flight: string) => Partial<PassengerSegment> = () => ({}),
): Booking {
  const ssrsOn = (journey: string, flight: string, guest: string) =>
    extras
      .filter(([paxKey, journeyKey]) => paxKey === guest && journeyKey === journey)
      .map(([, , ssrCode, , note]): BookedSsr => ({ ssrCode, ssrKey: `${ssrCode} ${guest} ${flight}`, note }));
  const feesOf = (guest: string) =>
    extras
      .filter(([paxKey]) => paxKey === guest)
      .map(([, journeyKey, ssrCode, amount]): PassengerFee => {
        return { ssrCode, flightReference: flightsOf[journeyKey]![0], serviceCharges: [{ amount }] };
      });
  const stations = { out: ['DEN', 'BOS', 'TPA'], back: ['TPA', 'DEN'] };
  return aBooking({
    guests: guests.map((guest) => ({ name: { first: guest }, fees: feesOf(guest) })),
    journeys: (['out', 'back'] as const).map((journeyKey) =>
      aJourney({
        journeyKey,
        segments: flightsOf[journeyKey]!.map((flight, i) =>
          aSegment({
            segmentKey: flight,
            flightReference: flight,
            legs: [aLeg({ designator: { origin: stations[journeyKey][i], destination: stations[journeyKey][i + 1] } })],
            passengerSegment: aboard(...guests.map((guest) => ({ ssrs: ssrsOn(journeyKey, flight, guest), ...onFlight(flight) }))),
          }),
        ),
      }),
    ),
  });
}

/** Offers the service to both guests on both journeys. */
export const offersOf = (ssrCode: string, price: number, available?: number): SsrAvailability => ({
  journeySsrs: Object.keys(flightsOf).map((journeyKey) => ({
    journeyKey,
    ssrs: [
      {
        ssrCode,
        available,
        passengersAvailability: guests.map((passengerKey) => ({
          key: passengerKey,
          value: { passengerKey, price, ssrKey: `new ${ssrCode} ${passengerKey} ${journeyKey}` },
        })),
      },
    ],
  })),
  segmentSsrs: [],
});
