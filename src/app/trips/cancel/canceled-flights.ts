import type { Journey } from '../../core/model/booking/booking';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';

/** What was cancelled last, for the page that confirms it: the airline's booking doesn't hold it any more. */
export interface CanceledFlights {
  journeys: Journey[];
  /** Nothing comes back of a booking for which nothing was paid. */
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
