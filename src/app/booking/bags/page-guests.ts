import { getPassengerTypeString, getTransformedPassengers } from '../../core/guests/companions';
import type { Profile } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { readGuestDrafts } from '../passengers/guest-drafts';
import { placeGuests } from '../passengers/guest-places';

/** The last name of a guest who has no name yet. */
export const standInName = (index: number) => `Guest ${index + 1}`;

/**
 * The guests with the names that both views show: their own, those entered for other flights of the same trip, those of the selected
 * companions, or "Adult Guest 1".
 */
export function getPageGuests(booking: Booking, companions: readonly Profile[] | null, profileId?: string | null): Passenger[] {
  const entered = placeGuests(booking, readGuestDrafts().guests, companions);
  return getTransformedPassengers(booking, companions, profileId).map((guest, i) => {
    if (booking.passengers[i]!.value.name?.first) return guest;
    const { firstName: first, lastName: last } = entered[i] ?? {};
    if (first && last) return { ...guest, name: { first, last } };
    if (guest.profileId && !entered.length) return guest;
    return { ...guest, name: { first: getPassengerTypeString(guest.passengerTypeCode), last: standInName(i) } };
  });
}
