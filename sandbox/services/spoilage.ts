import type { Service } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { done } from './session-booking';

/** How much of an extra's price the airline keeps when a guest gives it up. This airline refunds everything. */
export const spoilage: Service = {
  path: 'gateway/booking',
  operations: {
    spoilageRate: {
      spoilageRateV2: ({ recordLocator }, { world }) => {
        const booking = world.bookings.find(recordLocator);
        if (!booking) throw new Refusal('B10', 'There is no such booking.');
        return { spoilageRates: booking.journeys.map(({ key }) => ({ journeyKey: key, spoilageRate: 0 })), ...done };
      },
    },
  },
};
