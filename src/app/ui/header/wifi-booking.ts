import type { Signal } from '@angular/core';

/** The trip whose wifi the traveller is using or buying on board. Only the pages of the onboard area provide it. */
export abstract class WifiBooking {
  /** The trip's confirmation code. */
  abstract readonly activeBookingPnr: Signal<string | undefined>;
  /** Forgets the trip, so that the traveller can look up another one. */
  abstract clearBooking(): void;
}
