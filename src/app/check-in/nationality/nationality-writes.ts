import type { Booking, Infant, Passenger } from '../../core/model/booking/booking';
import { areSameTexts } from '../travel-info/apply-to-all';
import type { Nationality, NationalityDetails } from '../travel-info/guest-nationality';
import type { HubQueryParams } from '../travel-info/travel-info';
import { findPassport, nationalityOf } from '../travel-info/travel-info';

const nationalityTexts = (person: Passenger | Infant) => {
  const { nationality, residentCountry } = nationalityOf(person);
  return [nationality, residentCountry] as const;
};

/**
 * The writes needed to give this guest, or everybody, the chosen nationality and residence. "Everybody" leaves out those whose passport
 * says otherwise.
 */
export function nationalityWrites(
  booking: Booking,
  { paxKey, infant }: HubQueryParams,
  info: Nationality,
  allGuests: boolean,
): NationalityDetails[] {
  const differs = (person: Passenger | Infant) => !areSameTexts(nationalityTexts(person), [info.nationality, info.residentCountry]);
  const agrees = ({ travelDocuments }: Passenger | Infant) =>
    (findPassport(travelDocuments)?.nationality || info.nationality) === info.nationality;
  return booking.passengers.flatMap(({ value: passenger }) => {
    const { passengerKey } = passenger;
    if (!passengerKey) return [];
    const write = (person: Passenger | Infant, isInfant: boolean) => {
      const isOwn = passengerKey === paxKey && isInfant === (infant === 'true');
      return (isOwn || (allGuests && agrees(person))) && differs(person) ? [{ passengerKey, isInfant, info }] : [];
    };
    return [...write(passenger, false), ...(passenger.infant ? write(passenger.infant, true) : [])];
  });
}
