import { inject, InjectionToken } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MobileMyTripsRoutes } from './routes';

/** Every way to a trip. It names a guest, since only who knows one may open a trip, and lets go of the pages that lie below. */
export type OpenTrip = (trip: { recordLocator: string; lastName: string; journeyKey?: string }) => Promise<boolean>;

export const OPEN_TRIP = new InjectionToken<OpenTrip>('OPEN_TRIP', {
  providedIn: 'root',
  factory: () => {
    const navigation = inject(NavController);
    return ({ recordLocator, lastName, journeyKey }) => {
      const path = [MobileMyTripsRoutes.Booking, recordLocator, ...(journeyKey ? [journeyKey] : [])];
      return navigation.navigateRoot(path, { queryParams: { lastName } });
    };
  },
});
