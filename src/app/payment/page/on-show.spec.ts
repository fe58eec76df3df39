/*
 * Checks that the address of a payment page alone settles its flow and summary, that the costs
 * also depend on the taxes and on whether a trip is being changed, and when a section counts as
 * being on the screen. The functions take plain values, so no component or test bed is needed.
 */
import { Flows } from '../../core/model/booking/booking-codes';
import { costsOnShow, summaryOnShow } from './on-show';
import { isAtSection } from './section-scroll';

const trip = '/tabs/my-trips/trip';

// In the third row, the path wins over the query: it says `newBooking`, but the flow is still a
// change.
it.each([
  ['/tabs/booking/payment', Flows.NewBooking, true, false],
  ['/tabs/booking/payment?flow=quickEdit', Flows.QuickEdit, true, false],
  [`${trip}/modify/payment?flow=newBooking`, Flows.ModifyBooking, false, false],
  [`${trip}/modify/payment?showExistingCharges=true`, Flows.ModifyBooking, true, false],
  [`${trip}/modify/payment?showFareDiff=true`, Flows.ModifyBooking, false, true],
  [`${trip}/adjust-journey/payment`, Flows.AdjustJourney, true, true],
  [`${trip}/acknowledge-changes/payment`, Flows.AcknowledgeChange, false, false],
  ['/tabs/check-in/payment', Flows.CheckIn, false, false],
])('sums up the purchase at %s as its flow requires', (url, flow, showAllUi, showDifference) => {
  expect(summaryOnShow(url)).toEqual({ flow, showAllUi, showDifference });
});

// Taxes of -5 count as none on the page for changes, but as taxes when a journey is adjusted.
it.each([
  ['/tabs/booking/payment', false, 0, true, false],
  ['/tabs/booking/payment?hideSubtotalBreakdown=1', false, 20, false, true],
  [`${trip}/modify/payment`, true, 20, false, false],
  [`${trip}/modify/payment`, true, 0, false, true],
  [`${trip}/modify/payment`, true, -5, false, true],
  [`${trip}/adjust-journey/payment`, true, 0, false, true],
  // Refunded taxes are shown.
  [`${trip}/adjust-journey/payment`, true, -5, false, false],
])(
  'at %s (change: %s, taxes: %d) shows points earned: %s, hides the breakdown: %s',
  (url, isChange, taxes, showReward, hideSubtotalBreakdown) => {
    expect(costsOnShow(url, { isChange, taxes })).toEqual({ showReward, hideSubtotalBreakdown });
  },
);

// The window is 844 high. A section that begins at 400 can still count, because it ends at 700.
it.each([
  ['its top is near that of the window', 150, 2000, true],
  ['it begins further down', 151, 2000, false],
  ['it is too short to reach the top, and ends in the window', 400, 700, true],
  ['the traveller has scrolled past it', -900, 0, false],
])('knows whether the traveller is at a section: %s', (_, top, bottom, isThere) => {
  expect(isAtSection({ top, bottom }, 844)).toBe(isThere);
});
