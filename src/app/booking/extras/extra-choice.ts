import type { Signal } from '@angular/core';
import type { Booking } from '../../core/model/booking/booking';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import type { PendingSsrs } from './guest-extras';

/** What the traveller wants of one extra. */
export interface ExtraChoice {
  /** The changes that must be sent. */
  readonly ssrs: Signal<PendingSsrs>;
  /** The price on top of what is already paid. */
  readonly total: Signal<number>;
  /** The part of the total which the session's booking doesn't have yet. */
  readonly unsaved: Signal<number>;
  /** Whether the traveller changes it on a booked trip, which can't be saved otherwise. */
  readonly hasChanges: () => boolean;
  setOffers(offers: SsrAvailability, committed: Booking | null): void;
  /** Starts over from the booking. */
  clearData(): void;
}
