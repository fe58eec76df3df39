import { getTransformedPassengers } from '../../core/guests/companions';
import type { Profile } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';

/** The last name of a guest who has no name yet. */
export const standInName = (index: number) => `Guest ${index + 1}`;

/** The guests with the names that both views show: their own, those of the selected companions, or "Adult Guest 1". */
export const getPageGuests = (booking: Booking, companions: readonly Profile[] | null, profileId?: string | null): Passenger[] =>
  getTransformedPassengers(booking, companions, profileId).map((guest, i) => {
    const isNamed = !!guest.profileId || !!booking.passengers[i]!.value.name?.first;
    return isNamed ? guest : { ...guest, name: { first: guest.name?.first, last: standInName(i) } };
  });

export const nameOf = ({ name }: Pick<Passenger, 'name'>) => [name?.first, name?.last].filter(Boolean).join(' ');
