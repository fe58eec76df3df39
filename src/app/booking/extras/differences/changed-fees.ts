import type { Booking, Journey, PassengerFee } from '../../../core/model/booking/booking';
import type { SsrCode } from '../../../core/model/booking/ssr-codes';
import type { Maybe } from '../../../core/model/maybe';
import { pairJourneys } from './first-guest';

export const journeyLabel = ({ designator }: Journey) => `${designator.origin} - ${designator.destination}`;

/**
 * The guest's fees for a service that `booking` has and `other` doesn't, and the journeys they are for. If the airline has moved a service to
 * another flight, its fee is still the same. One that was bought again for that flight has a new fee, and perhaps a new price.
 */
export function getFeesBeyond(ssrCode: SsrCode, passengerKey: string, booking: Maybe<Booking>, other: Maybe<Booking>) {
  const feesOn = (journey: Journey | undefined, version: Maybe<Booking>): PassengerFee[] => {
    const fees = version?.passengers.find(({ value }) => value.passengerKey === passengerKey)?.value.fees ?? [];
    const isOn = (fee: PassengerFee) => journey?.segments.some(({ flightReference }) => flightReference === fee.flightReference);
    return fees.filter((fee) => fee.ssrCode === ssrCode && isOn(fee));
  };
  const journeys = pairJourneys(booking, other)
    .filter((pair) => {
      const known = feesOn(pair.other, other);
      const isSame = (a: PassengerFee) => (b: PassengerFee) => a.flightReference === b.flightReference || a.createdDate === b.createdDate;
      return feesOn(pair.journey, booking).some((fee) => !known.some(isSame(fee)));
    })
    .map(({ journey }) => journey);
  return { fees: journeys.flatMap((journey) => feesOn(journey, booking)), journeys };
}
