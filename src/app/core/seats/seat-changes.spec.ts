import { aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { getSeatAndSsrChanges } from './seat-changes';
import type { SeatMapUnit } from './seat-map';
import type { SeatSelection } from './seat-selection';

const unit: SeatMapUnit = { unitKey: '10A', designator: '10A', properties: [], group: 1, x: 1, y: 10 };
const seatOn = (segmentKey: string) => ({ passengerKey: 'ann', segmentKey, seatmapReference: segmentKey, unit }) as SeatSelection;

it('removes a seat on one flight while the guest keeps the seat with the same number on the other', () => {
  const segments = ['out', 'on'].map((segmentKey) => aSegment({ segmentKey }));
  const booking = aBooking({ journeys: [aJourney({ segments })] });
  const [held, chosen] = [[seatOn('out'), seatOn('on')], [seatOn('out')]];
  const plan = { booking, journeys: booking.journeys, held, chosen, firstClassSsrs: [], premiumEconomySsrs: [] };
  const { seatsToRemove, seatsToAdd } = getSeatAndSsrChanges(plan);
  expect([seatsToRemove.map(({ segmentKey }) => segmentKey), seatsToAdd]).toEqual([['on'], []]);
});
