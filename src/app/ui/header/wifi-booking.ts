import type { Signal } from '@angular/core';

/** The trip that wifi on board is for, where the traveller has looked it up. The onboard area's pages provide it; elsewhere there is none. */
export abstract class WifiBooking {
  /** Its confirmation code. */
  abstract readonly activeBookingPnr: Signal<string | undefined>;
  /** Lets the traveller look for another one. */
  abstract clearBooking(): void;
}
