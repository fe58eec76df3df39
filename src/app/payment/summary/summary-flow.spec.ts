import { Flows } from '../../core/model/booking/booking-codes';
import { parseSummaryQueryParams, quickEditAddress, summaryBlocks } from './summary-flow';

it.each([
  [{}, ['newBooking', true, false]],
  [{ flow: 'modifyBooking' }, ['modifyBooking', false, false]],
  [{ flow: 'modifyBooking', showExistingCharges: 'true' }, ['modifyBooking', true, false]],
  [{ flow: 'modifyBooking', showExistingCharges: 'TRUE' }, ['modifyBooking', false, false]],
  [{ flow: 'checkIn', showFareDiff: 'true' }, ['checkIn', false, true]],
  [{ flow: 'adjustJourney' }, ['adjustJourney', true, true]],
])('reads what to show from the query %o', (query, [flow, showAllUi, showDifference]) => {
  expect(parseSummaryQueryParams(query)).toEqual({ flow, showAllUi, showDifference });
});

it.each([
  [Flows.NewBooking, 'guests fareCharges'],
  [Flows.QuickEdit, 'guests fareCharges'],
  [Flows.AdjustJourney, 'fareCharges'],
  [Flows.ModifyBooking, 'edits'],
  [Flows.CheckIn, 'edits'],
])('shows in "%s": %s', (flow, expected) => {
  const shown = Object.entries(summaryBlocks(flow)).filter(([, isShown]) => isShown);
  expect(shown.map(([block]) => block).join(' ')).toBe(expected);
});

it.each([
  ['seats', Flows.NewBooking, '/tabs/booking/seats', { flow: 'quickEdit', toSummaryPage: false }],
  ['seats', Flows.AdjustJourney, '/tabs/my-trips/trip/adjust-journey/seats', { flow: 'adjustJourney', toSummaryPage: true }],
  ['seats', Flows.ModifyBooking, '/tabs/my-trips/trip/modify/seats', { flow: 'modifyBooking' }],
  ['bags', Flows.AdjustJourney, '/tabs/my-trips/trip/adjust-journey/bags', { flow: 'adjustJourney', toSummaryPage: true }],
  ['bags', Flows.CheckIn, '/tabs/check-in/bags', { flow: 'checkIn', needsBags: null }],
  ['extras', Flows.AcknowledgeChange, '/tabs/my-trips/trip/acknowledge-changes/extras', { flow: 'acknowledgeChange' }],
  ['hotels', Flows.AdjustJourney, '/tabs/booking/hotels', { flow: 'quickEdit' }],
] as const)('leads back to the %s in "%s"', (step, flow, path, queryParams) => {
  expect(quickEditAddress(step, flow)).toEqual({ path, queryParams });
});
