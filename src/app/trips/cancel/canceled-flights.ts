import type { Journey } from '../../core/model/booking/booking';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';

/** The flights that were cancelled last, for the page that confirms this. The committed booking no longer contains them. */
export interface CanceledFlights {
  journeys: Journey[];
  /** False if nothing was paid for the booking, so that there is no refund or credit. */
  givesBack: boolean;
}

export function keepCanceledFlights({ journeys, givesBack }: CanceledFlights) {
  writeSession(AppStorageKey.SuccessJourneys, journeys);
  writeSession(AppStorageKey.CancelationNoRefund, !givesBack);
}

export function readCanceledFlights(): CanceledFlights | null {
  const journeys = readSession<Journey[]>(AppStorageKey.SuccessJourneys);
  return journeys && { journeys, givesBack: !readSession<boolean>(AppStorageKey.CancelationNoRefund) };
}

export function forgetCanceledFlights() {
  removeSession(AppStorageKey.SuccessJourneys);
  removeSession(AppStorageKey.CancelationNoRefund);
}
