import { Flows } from '../../core/model/booking/booking-codes';
import { getContinueButtonText, getExtrasTotal } from './extras-total';

const { NewBooking, ModifyBooking, QuickEdit, CheckIn, AdjustJourney, AcknowledgeChange } = Flows;

it.each([
  [NewBooking, 560.3],
  [QuickEdit, 560.3],
  [ModifyBooking, 0.3],
  [AdjustJourney, 0.3],
])('includes a hotel only until the trip is booked: %s', (flow, total) => {
  const prices = { services: [80.1, 0, 0.2], cars: -80, hotel: 560 };
  expect(getExtrasTotal(flow, prices)).toBe(total);
});

it.each<[string, Parameters<typeof getContinueButtonText>]>([
  ['Save Changes', [ModifyBooking, 0, true]],
  ['Checkout', [ModifyBooking, 0, false]],
  ['Checkout', [ModifyBooking, -40, true]],
  ['Save Changes', [QuickEdit, 80, true]],
  ['Continue', [CheckIn, 80, true]],
  ['Save Changes', [AdjustJourney, 80, true, true]],
  ['Continue to Checkout', [AdjustJourney, 80, true]],
  ['Continue to Checkout', [AcknowledgeChange, 0, false]],
  ['Continue to Checkout', [NewBooking, 0, false]],
])('labels the button "%s" when %j', (text, facts) => {
  expect(getContinueButtonText(...facts)).toBe(text);
});
