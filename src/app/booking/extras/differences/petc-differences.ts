import type { AncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import { addAncillaryDetail } from '../../../core/model/booking/ancillary-differences';
import type { Booking } from '../../../core/model/booking/booking';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { getFeesBeyond, journeyLabel } from './changed-fees';

/** For each guest, the journeys on which a pet was removed and those on which one was added. */
export const getPetcDifferences = (booking: Booking, previous?: Booking | null) =>
  new Map(
    booking.passengers.map(({ value: { passengerKey } }) => {
      const journeysBeyond = (one: typeof previous, other: typeof previous) =>
        getFeesBeyond(SsrCode.PetInCabin, passengerKey, one, other).journeys.map(journeyLabel);
      return [passengerKey, { removedPetcDetails: journeysBeyond(previous, booking), addedPetcDetails: journeysBeyond(booking, previous) }];
    }),
  );

export function addPetcDifferences(differences: AncillaryDifferences, booking: Booking, previous?: Booking | null) {
  const title = 'Pet in Cabin';
  for (const { removedPetcDetails, addedPetcDetails } of getPetcDifferences(booking, previous).values()) {
    if (removedPetcDetails.length) addAncillaryDetail(differences, false, { title, details: removedPetcDetails });
    if (addedPetcDetails.length) addAncillaryDetail(differences, true, { title, details: addedPetcDetails });
  }
}
