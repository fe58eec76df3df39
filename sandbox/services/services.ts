import type { Service } from '../kernel/call';
import { account } from './account';
import { availability } from './availability';
import { bookingResources } from './booking-resources';
import { flags } from './flags';
import { gateway } from './gateway';
import { homebase } from './homebase';
import { identity } from './identity';
import { loginProxy } from './login-proxy';
import { lowFares } from './low-fares';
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
  bookingResources,
  flags,
  gateway,
  homebase,
  identity,
  loginProxy,
  lowFares,
  monitoring,
  persons,
  portal,
  reservationSystem,
  socialLogin,
  storedPayments,
  user,
];
