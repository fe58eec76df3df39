import type { Service } from '../kernel/call';
import { bookingResources } from './booking-resources';
import { flags } from './flags';
import { gateway } from './gateway';
import { reservationSystem } from './reservation-system';

/** Every service of the airline. Where paths overlap, the first that knows the operation answers. */
export const services: Service[] = [bookingResources, flags, gateway, reservationSystem];
