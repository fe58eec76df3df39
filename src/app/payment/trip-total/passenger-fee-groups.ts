import type { Booking, PassengerFee } from '../../core/model/booking/booking';
import { isBagFeeCode, isSeatFeeCode } from '../../core/model/booking/fee-code-groups';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { pushToMapList } from './fee-totals';

type ByFlight = Map<string, PassengerFee[]>;

/** The guests' fees, grouped by what was bought. Those for bags, seats and pets are also grouped by flight. */
export interface PassengerFeeGroups {
  bags: PassengerFee[];
  seats: PassengerFee[];
  pet: PassengerFee[];
  boarding: PassengerFee[];
  refundable: PassengerFee[];
  bagsByFlightRef: ByFlight;
  /** By flight, then by guest. */
  seatsByFlightAndPax: Map<string, ByFlight>;
  petByFlightRef: ByFlight;
}

export function groupPassengerFeesByKind({ passengers }: Booking): PassengerFeeGroups {
  const groups: PassengerFeeGroups = {
    bags: [],
    seats: [],
    pet: [],
    boarding: [],
    refundable: [],
    bagsByFlightRef: new Map(),
    seatsByFlightAndPax: new Map(),
    petByFlightRef: new Map(),
  };
  for (const { value: guest } of passengers) {
    for (const fee of guest.fees ?? []) {
      const flight = fee.flightReference;
      if (isBagFeeCode(fee.code)) {
        groups.bags.push(fee);
        if (flight) pushToMapList(groups.bagsByFlightRef, flight, fee);
      } else if (isSeatFeeCode(fee.code)) {
        groups.seats.push(fee);
        if (flight) pushToMapList(guestsOf(groups.seatsByFlightAndPax, flight), guest.passengerKey, fee);
      } else if (fee.ssrCode === SsrCode.PetInCabin) {
        groups.pet.push(fee);
        if (flight) pushToMapList(groups.petByFlightRef, flight, fee);
      } else if (fee.ssrCode === SsrCode.TavroBy) {
        groups.boarding.push(fee);
      } else if (fee.ssrCode === SsrCode.RefundableToOriginalFormOfPayment) {
        groups.refundable.push(fee);
      }
    }
  }
  return groups;
}

function guestsOf(flights: Map<string, ByFlight>, flight: string): ByFlight {
  const guests = flights.get(flight) ?? new Map<string, PassengerFee[]>();
  flights.set(flight, guests);
  return guests;
}
