import type { Service } from '../kernel/call';
import { account } from './account';
import { availability } from './availability';
import { benefits } from './benefits';
import { bookingResources } from './booking-resources';
import { cardIssuer, cardOffering } from './card-issuer';
import { cms } from './cms/cms';
import { flags } from './flags';
import { gateway } from './gateway';
import { homebase } from './homebase';
import { identity } from './identity';
import { loginProxy } from './login-proxy';
import { lowFares } from './low-fares';
import { loyalty } from './loyalty';
import { loyaltyTier } from './loyalty-tier';
import { monitoring } from './monitoring';
import { persons } from './persons';
import { portal } from './portal';
import { reservationSystem } from './reservation-system';
import { socialLogin } from './social-login';
import { storedPayments } from './stored-payments';
import { user } from './user';

/** Every service of the airline. Where paths overlap, the first that knows the operation answers. */
export const services: Service[] = [
  account,
  availability,
  benefits,
  bookingResources,
  cardIssuer,
  cardOffering,
  cms,
  flags,
  gateway,
  homebase,
  identity,
  loginProxy,
  lowFares,
  loyalty,
  loyaltyTier,
  monitoring,
  persons,
  portal,
  reservationSystem,
  socialLogin,
  storedPayments,
  user,
];
