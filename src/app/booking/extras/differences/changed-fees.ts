import type { Booking, Journey, PassengerFee } from '../../../core/model/booking/booking';
import type { SsrCode } from '../../../core/model/booking/ssr-codes';

type Maybe<T> = T | null | undefined;

export const labelOf = ({ designator }: Journey) => `${designator.origin} - ${designator.destination}`;

const feesOf = (booking: Maybe<Booking>, passengerKey: string, ssrCode: SsrCode) =>
  (booking?.passengers.find(({ value }) => value.passengerKey === passengerKey)?.value.fees ?? []).filter((fee) => fee.ssrCode === ssrCode);

/** The guest's fees for a service in `booking` but not in `other`, and the journeys they are for. */
export function getFeesBeyond(ssrCode: SsrCode, passengerKey: string, booking: Maybe<Booking>, other: Maybe<Booking>) {
  const others = feesOf(other, passengerKey, ssrCode);
  const fees: PassengerFee[] = feesOf(booking, passengerKey, ssrCode).filter(
    ({ flightReference }) => !others.some((fee) => fee.flightReference === flightReference),
  );
  const journeys = (booking?.journeys ?? []).filter(({ segments }) =>
    segments.some(({ flightReference }) => fees.some((fee) => fee.flightReference === flightReference)),
  );
  return { fees, journeys };
}
