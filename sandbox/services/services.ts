import type { Service } from '../kernel/call';
import { account } from './account';
import { availability } from './availability';
import { benefits, upgradeOffers } from './benefits';
import { boardingPasses, walletFiles } from './boarding-passes';
import { bookingCommits } from './booking-commits';
import { bookingExtras } from './booking-extras';
import { bookingGuests } from './booking-guests';
import { bookingResources } from './booking-resources';
import { bookingSeats } from './booking-seats';
import { bookingTrips } from './booking-trips';
import { carCancellation } from './car-cancellation';
import { cardApplications, cardDecisions, cardRedirect } from './card-application';
import { cardIssuer, cardOffering } from './card-issuer';
import { checkIn, checkInPlaces } from './check-in';
import { cms } from './cms/cms';
import { customerContact } from './customer-contact';
import { flags } from './flags';
import { flightRoutes } from './flight-routes';
import { gateway } from './gateway';
import { helpAnswers } from './help-answers';
import { helpCentre, helpCentreScript } from './help-centre';
import { homebase } from './homebase';
import { hotelPayment, hotels } from './hotels';
import { identity } from './identity';
import { loginProxy } from './login-proxy';
import { lowFares } from './low-fares';
import { loyalty } from './loyalty';
import { loyaltyTier } from './loyalty-tier';
import { mapTiles } from './map-tiles';
import { monitoring } from './monitoring';
import { myTrips } from './my-trips';
import { nextTrips } from './next-trip';
import { notifications } from './notifications';
import { openCases } from './open-cases';
import { overcapacity } from './overcapacity';
import { payment } from './payment';
import { paymentPartners } from './payment-partners';
import { paymentSummaries } from './payment-summaries';
import { persons } from './persons';
import { portal } from './portal';
import { promoCode } from './promo-code';
import { quote } from './quote';
import { reservationSystem } from './reservation-system';
import { seatMaps } from './seat-maps';
import { socialLogin } from './social-login';
import { spoilage } from './spoilage';
import { storedPayments } from './stored-payments';
import { travelCommerce } from './travel-commerce';
import { entryRequirements, travelDocuments } from './travel-documents';
import { insurance, insurancePayment } from './travel-insurance';
import { travelWaivers } from './travel-waivers';
import { tripInformation } from './trip-information';
import { tripLists } from './trip-lists';
import { temptation, tripOffers } from './trip-offers';
import { tripReceipts } from './trip-receipts';
import { user } from './user';
import { wifi } from './wifi';

/** Every service of the airline. Where paths overlap, the first that knows the operation answers. */
export const services: Service[] = [
  account,
  availability,
  benefits,
  boardingPasses,
  bookingCommits,
  bookingExtras,
  bookingGuests,
  bookingResources,
  bookingSeats,
  bookingTrips,
  carCancellation,
  cardApplications,
  cardDecisions,
  cardIssuer,
  cardOffering,
  cardRedirect,
  checkIn,
  checkInPlaces,
  cms,
  customerContact,
  entryRequirements,
  flags,
  flightRoutes,
  gateway,
  helpAnswers,
  helpCentre,
  helpCentreScript,
  homebase,
  hotelPayment,
  hotels,
  identity,
  insurance,
  insurancePayment,
  loginProxy,
  lowFares,
  loyalty,
  loyaltyTier,
  mapTiles,
  monitoring,
  myTrips,
  notifications,
  openCases,
  nextTrips,
  overcapacity,
  payment,
  paymentPartners,
  paymentSummaries,
  persons,
  portal,
  promoCode,
  quote,
  reservationSystem,
  seatMaps,
  socialLogin,
  spoilage,
  storedPayments,
  temptation,
  travelCommerce,
  travelWaivers,
  travelDocuments,
  tripInformation,
  tripLists,
  tripOffers,
  tripReceipts,
  upgradeOffers,
  user,
  walletFiles,
  wifi,
];
