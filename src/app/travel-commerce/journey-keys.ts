import type { Booking } from '../core/model/booking/booking';

/** Identifies the flights that a hotel or a car was chosen for; empty when there are none. */
export const journeyKeysOf = (booking: Booking | null) => (booking?.journeys ?? []).map(({ journeyKey }) => journeyKey).join(' ');
