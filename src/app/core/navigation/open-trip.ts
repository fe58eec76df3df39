import { inject, InjectionToken } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MobileMyTripsRoutes } from './routes';

/**
 * Opens a trip's page. Everything that leads to a trip uses this. It needs a guest's last name, without which nobody may open a trip, and
 * clears the stack of pages.
 */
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
