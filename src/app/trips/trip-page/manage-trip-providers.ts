import { MobileTripReceiptService } from '../receipt/mobile-trip-receipt-service';
import { TripReceiptService } from '../receipt/trip-receipt-service';
import { CarRentalOffers } from './car/car-rental-offers';
import { TripCar } from './car/trip-car';
import { EditTrip } from './edit-trip';
import { CancelTrip } from './flight/cancel-trip';
import { ChangeTrip } from './flight/change-trip';
import { CheckInFromTrip } from './flight/check-in-from-trip';
import { GuestDialogs } from './guest/guest-dialogs';
import { InfantChanges } from './guest/infant/infant-changes';
import { GuestRemoval } from './guest/removal/guest-removal';
import { ManageTripService } from './manage-trip-service';
import { OfferCardsService } from './offers/offer-cards-service';
import { TripReceipts } from './receipt/trip-receipts';

/** Services with the lifetime of one trip's page. Dialogs that act on the trip get the page's injector. */
export const MANAGE_TRIP_PROVIDERS = [
  CancelTrip,
  ChangeTrip,
  CarRentalOffers,
  CheckInFromTrip,
  EditTrip,
  GuestDialogs,
  GuestRemoval,
  InfantChanges,
  ManageTripService,
  OfferCardsService,
  TripCar,
  TripReceipts,
  { provide: TripReceiptService, useClass: MobileTripReceiptService },
];
