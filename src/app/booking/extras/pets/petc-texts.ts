import { SeatType } from '../../../core/seats/seat-class';
import { DisabledReason } from './petc-limits';

export const NO_PETS_ABROAD = 'Pets are only allowed to travel on U.S. domestic flights.';
export const NO_PETS_LEFT = "We're sorry. No more pet bookings are available for this booking.";
export const NO_PETS_IN_SEAT = `Pets are unable to fly in ${SeatType.FirstClass} or the exit row. To fly with your pet, please select a seat in another section.`;
const NO_PETS_LEFT_ON_FLIGHT = "We're sorry. There are not enough pet bookings available for this flight.";

export const NO_SWAP = 'If you are trying to swap Guests, you need to remove the pet in cabin first. Then re-add to the desired Guest.';

export const guestReasons: Readonly<Record<DisabledReason, string>> = {
  [DisabledReason.None]: '',
  [DisabledReason.PetcUnavailable]: `(${NO_PETS_LEFT})`,
  [DisabledReason.SeatRestriction]: `(${NO_PETS_IN_SEAT})`,
};

export const flightReasons: Readonly<Record<DisabledReason, string>> = {
  [DisabledReason.None]: '',
  [DisabledReason.PetcUnavailable]: NO_PETS_LEFT_ON_FLIGHT,
  [DisabledReason.SeatRestriction]: NO_PETS_IN_SEAT,
};
