/*
 * Holds a single Access in a signal that the rest of the app can read but change only through the
 * methods here. Reporting combines its current value with the trip, the login and the flight, so
 * any change has to be made before the report that should show it.
 */
import { inject, Injectable, signal } from '@angular/core';
import { OnboardEvents } from '../../core/analytics/onboard/onboard-events';
import { WifiAccessState } from '../../core/model/wifi-access-state';
import { StoreService } from '../../core/state/store-service';
import { WifiStore } from '../portal/wifi-store';
import type { Access } from './access-rules';
import { journeyHasQirerOrQirestBundle, NO_ACCESS } from './access-rules';
import { WifiTrip } from './wifi-trip';

/** Keeps the state of this device's internet access, which checks, sales and grants update. It applies to one flight only. */
@Injectable({ providedIn: 'root' })
export class AccessState {
  private readonly store = inject(StoreService);
  private readonly wifiStore = inject(WifiStore);
  private readonly trip = inject(WifiTrip);
  private readonly events = inject(OnboardEvents);

  /**
   * Starts with the shared NO_ACCESS object, so updates have to replace the value and not modify
   * it.
   */
  private readonly cell = signal(NO_ACCESS);
  readonly access = this.cell.asReadonly();

  set(access: Access) {
    this.cell.set(access);
  }

  /**
   * A key that is present with the value undefined also overwrites. WifiGrant can clear the state
   * in this way.
   */
  change(changes: Partial<Access>) {
    this.cell.update((access) => ({ ...access, ...changes }));
  }

  reset() {
    this.cell.set(NO_ACCESS);
  }

  report(event: 'wifi_check' | 'wifi_ad_portal') {
    // Before the first check has finished there is no state, and UNKNOWN is reported.
    const { state = WifiAccessState.UNKNOWN, messaging } = this.access();
    const { booking, legKey } = this.trip.info();
    const journey = this.trip.journey();
    this.events.sendWifiConnectionEvent({
      event,
      accessState: state,
      messagingAccess: messaging,
      isAuthenticated: this.store.snapshot().authenticated,
      isCardholder: this.store.isCardHolderSubject.value,
      flightInfo: this.wifiStore.onboardFlightInfoSubject.value,
      bookingInfo: { booking, journey, legKey, bundledWifi: journey && journeyHasQirerOrQirestBundle(journey) },
    });
  }
}
