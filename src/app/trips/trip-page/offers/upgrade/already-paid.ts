import { getPaidBags } from '../../../../booking/bags/paid-bags';
import type { Booking } from '../../../../core/model/booking/booking';
import type { SoldBundle } from '../../../../core/model/booking/bundles';
import { includedBagCodes } from '../../../../core/model/booking/bundles';
import { paidSeatsNote } from '../../../../core/seats/paid-seats';

/** The guest and the journey that can be upgraded. */
interface Upgraded {
  journeyKey: string;
  passengerKey: string;
}

/** Says what becomes of the money that a guest has already paid for a seat or bags that a free upgrade to this bundle includes. */
export function alreadyPaidNotes(booking: Booking, { journeyKey, passengerKey }: Upgraded, bundleCode: SoldBundle): string[] {
  const included: readonly string[] = includedBagCodes(bundleCode);
  const bags = booking.journeys
    .filter((journey) => journey.journeyKey === journeyKey)
    .flatMap((journey) => getPaidBags(booking, journey, {}))
    .filter((bag) => bag.passengerKey === passengerKey && included.includes(bag.ssrCode));
  const bagNote = bags.length > 1 ? "The bags that you've paid for aren't refunded." : "The bag that you've paid for isn't refunded.";
  return [paidSeatsNote(booking, [{ journeyKey, passengerKey, bundleCode }]), bags.length ? bagNote : ''].filter(Boolean);
}
