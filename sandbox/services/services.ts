import type { Service } from '../kernel/call';
import { bookingResources } from './booking-resources';
import { flags } from './flags';
import { gateway } from './gateway';
import { identity } from './identity';
import { loginProxy } from './login-proxy';
import { monitoring } from './monitoring';
import { portal } from './portal';
import { reservationSystem } from './reservation-system';
import { socialLogin } from './social-login';
import { user } from './user';

/** Every service of the airline. Where paths overlap, the first that knows the operation answers. */
export const services: Service[] = [
  bookingResources,
  flags,
  gateway,
  identity,
  loginProxy,
  monitoring,
  portal,
  reservationSystem,
  socialLogin,
  user,
];
