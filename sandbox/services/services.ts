import type { Service } from '../kernel/call';
import { availability } from './availability';
import { bookingResources } from './booking-resources';
import { flags } from './flags';
import { gateway } from './gateway';
import { homebase } from './homebase';
import { identity } from './identity';
import { loginProxy } from './login-proxy';
import { lowFares } from './low-fares';
import { monitoring } from './monitoring';
import { portal } from './portal';
import { reservationSystem } from './reservation-system';
import { socialLogin } from './social-login';
import { user } from './user';

/** Every service of the airline. Where paths overlap, the first that knows the operation answers. */
export const services: Service[] = [
  availability,
  bookingResources,
  flags,
  gateway,
  homebase,
  identity,
  loginProxy,
  lowFares,
  monitoring,
  portal,
  reservationSystem,
  socialLogin,
  user,
];
