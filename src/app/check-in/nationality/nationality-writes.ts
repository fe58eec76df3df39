import type { PassengerDetails } from '../../core/guests/guest-writes';
import type { Booking, Infant, Passenger } from '../../core/model/booking/booking';
import { isSame } from '../travel-info/apply-to-all';
import type { HubQueryParams } from '../travel-info/travel-info';
import { nationalityOf } from '../travel-info/travel-info';

export interface Nationality {
  nationality: string;
  residentCountry: string;
}

export const nationalityTexts = (person: Passenger | Infant) => {
  const { nationality, residentCountry } = nationalityOf(person);
  return [nationality, residentCountry] as const;
};

/** The writes needed to give this guest, or everybody, the chosen nationality and residence. */
export function nationalityWrites(
  booking: Booking,
  { paxKey, infant }: HubQueryParams,
  info: Nationality,
  allGuests: boolean,
): PassengerDetails[] {
  const differs = (person: Passenger | Infant) => !isSame(nationalityTexts(person), [info.nationality, info.residentCountry]);
  return booking.passengers.flatMap(({ value: passenger }) => {
    const { passengerKey } = passenger;
    if (!passengerKey) return [];
    const isMeant = (isInfant: boolean) => allGuests || (passengerKey === paxKey && isInfant === (infant === 'true'));
    return [
      ...(isMeant(false) && differs(passenger) ? [{ passengerKey, isInfant: false, info }] : []),
      ...(passenger.infant && isMeant(true) && differs(passenger.infant) ? [{ passengerKey, isInfant: true, info }] : []),
    ];
  });
}
