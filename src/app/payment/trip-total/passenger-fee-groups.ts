import type { Booking, PassengerFee } from '../../core/model/booking/booking';
import type { FeeCategory } from '../../core/model/money/promotion';
import { getFeeCategory } from '../../core/model/money/promotion';
import { pushToMapList } from './fee-totals';

type ByFlight = Map<string, PassengerFee[]>;

/** The guests' fees, grouped by what was bought. Those for bags, seats and pets are also grouped by flight. */
export interface PassengerFeeGroups extends Record<Exclude<FeeCategory, 'bundles'>, PassengerFee[]> {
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
      const category = getFeeCategory(fee);
      // Bundles are part of the flights' price.
      if (!category || category === 'bundles') continue;
      groups[category].push(fee);
      const flight = fee.flightReference;
      if (!flight) continue;
      if (category === 'bags') pushToMapList(groups.bagsByFlightRef, flight, fee);
      if (category === 'seats') pushToMapList(guestsOf(groups.seatsByFlightAndPax, flight), guest.passengerKey, fee);
      if (category === 'pet') pushToMapList(groups.petByFlightRef, flight, fee);
    }
  }
  return groups;
}

function guestsOf(flights: Map<string, ByFlight>, flight: string): ByFlight {
  const guests = flights.get(flight) ?? new Map<string, PassengerFee[]>();
  flights.set(flight, guests);
  return guests;
}
