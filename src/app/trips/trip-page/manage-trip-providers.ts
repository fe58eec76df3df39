import { MobileTripReceiptService } from '../receipt/mobile-trip-receipt-service';
import { TripReceiptService } from '../receipt/trip-receipt-service';
import { EditTrip } from './edit-trip';
import { GuestDialogs } from './guest/guest-dialogs';
import { InfantChanges } from './guest/infant/infant-changes';
import { GuestRemoval } from './guest/removal/guest-removal';
import { ManageTripService } from './manage-trip-service';
import { TripReceipts } from './receipt/trip-receipts';

/** What belongs to one trip's page, and goes with it. Dialogs that act on the trip get the page's injector. */
export const MANAGE_TRIP_PROVIDERS = [
  ManageTripService,
  EditTrip,
  GuestDialogs,
  GuestRemoval,
  InfantChanges,
  TripReceipts,
  { provide: TripReceiptService, useClass: MobileTripReceiptService },
];
