import { MobileTripReceiptService } from '../receipt/mobile-trip-receipt-service';
import { TripReceiptService } from '../receipt/trip-receipt-service';
import { TripCar } from './car/trip-car';
import { CancelTrip } from './flight/cancel-trip';
import { ChangeTrip } from './flight/change-trip';
import { CheckInFromTrip } from './flight/check-in-from-trip';
import { GuestDialogs } from './guest/guest-dialogs';
import { InfantChanges } from './guest/infant/infant-changes';
import { GuestRemoval } from './guest/removal/guest-removal';
import { SeatsOnMap } from './guest/seats-on-map';
import { TripReceipts } from './receipt/trip-receipts';

/** What can be done with the trip. Dialogs that act on it get the injector of these services, which live as long as the page. */
export const MANAGE_TRIP_PROVIDERS = [
  CancelTrip,
  ChangeTrip,
  CheckInFromTrip,
  GuestDialogs,
  GuestRemoval,
  InfantChanges,
  SeatsOnMap,
  TripCar,
  TripReceipts,
  { provide: TripReceiptService, useClass: MobileTripReceiptService },
];
