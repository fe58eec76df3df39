import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { aLoadedTrip } from '../../../testing/loaded-trip';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { endsRefundOffer } from './ends-refund-offer';

const { REFUND, CREDIT } = SelfServableChoice;
const refundable = aboard({ ssrs: [{ ssrCode: 'OFOP', ssrKey: 'refundable' }] });

beforeEach(() => void vi.useFakeTimers({ now: Date.parse('2024-04-20T12:00:00Z'), toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

it.each([
  [true, 'only the flight that was moved is selected', {}],
  [false, 'the other one is selected, too', { isSelected: [true, true] }],
  [false, 'only the other one is selected, because the offer goes on', { isSelected: [false, true] }],
  [false, 'both were moved, because the offer goes on', { isMoved: [true, true] }],
  [false, 'only a credit is offered', { choices: [CREDIT] }],
  [false, 'the other one was bought as refundable', { passengerSegment: refundable }],
  [false, 'the booking is new', { bookedDate: '2024-04-20T00:00:00Z' }],
])('says %s if %s', (expected, _, given) => {
  const {
    isSelected = [true, false],
    isMoved = [true, false],
    choices = [REFUND, CREDIT],
    passengerSegment = [],
    bookedDate,
  } = given as Given;
  const journeys = [aJourney({ journeyKey: 'out' }), aJourney({ journeyKey: 'back', segments: [aSegment({ passengerSegment })] })];
  const trip = aLoadedTrip({ booking: aBooking({ journeys, info: { bookedDate } }) });
  const selfServableInfo = { ...trip.selfServableInfo, selfServableChoices: choices };
  const flags = { ...trip.flags, journeyChangedFlags: isMoved };
  expect(endsRefundOffer({ ...trip, flags, selfServableInfo }, isSelected)).toBe(expected);
});

interface Given {
  isSelected?: boolean[];
  isMoved?: boolean[];
  choices?: SelfServableChoice[];
  passengerSegment?: typeof refundable;
  bookedDate?: string;
}
