import type { Service } from '../kernel/call';
import { availability } from './availability';
import { bookingResources } from './booking-resources';
import { flags } from './flags';
import { gateway } from './gateway';
import { homebase } from './homebase';
import { lowFares } from './low-fares';
import { reservationSystem } from './reservation-system';

/** Every service of the airline. Where paths overlap, the first that knows the operation answers. */
export const services: Service[] = [availability, bookingResources, flags, gateway, homebase, lowFares, reservationSystem];
