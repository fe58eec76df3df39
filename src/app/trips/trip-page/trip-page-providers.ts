import { CarRentalOffers } from './car/car-rental-offers';
import { EditTrip } from './edit-trip';
import { ManageTripService } from './manage-trip-service';
import { OfferCardsService } from './offers/offer-cards-service';

/** Services with the lifetime of one trip's page. */
export const TRIP_PAGE_PROVIDERS = [CarRentalOffers, EditTrip, ManageTripService, OfferCardsService];
