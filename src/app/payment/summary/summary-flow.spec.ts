import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { Flows } from '../../core/model/booking/booking-codes';
import { getEditableJourneys, parseSummaryQueryParams, quickEditAddress, summaryBlocks } from './summary-flow';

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
  expect(quickEditAddress(step, flow, 'back')).toEqual({ path, queryParams: { ...queryParams, journeyKey: 'back' } });
});

describe('the flights whose bags and seats can be edited from a summary', () => {
  const journey = (journeyKey: string, departure: string) =>
    aJourney({ journeyKey, segments: [aSegment({ legs: [aLeg({ designator: { departure } })] })] });
  const [flown, ahead, later] = [
    journey('flown', '2024-05-01T10:00:00'),
    journey('ahead', '2099-05-01T10:00:00'),
    journey('later', '2099-05-08T10:00:00'),
  ];

  it.each([
    [Flows.QuickEdit, [ahead, later], undefined, ['ahead', 'later']],
    [Flows.ModifyBooking, [ahead, later], 'ahead', ['ahead', 'later']],
    [Flows.ModifyBooking, [ahead, later], 'later', ['later', 'ahead']],
    [Flows.ModifyBooking, [flown, later], 'later', ['later']],
    [Flows.CheckIn, [ahead, later], 'ahead', ['ahead']],
    // Only the first flight is being changed.
    [Flows.AdjustJourney, [ahead, later], undefined, ['ahead']],
  ])('%s', (flow, journeys, named, keys) => {
    const committed = aBooking({ journeys: [flown, later] });
    expect(getEditableJourneys(aBooking({ journeys }), committed, flow, named).map(({ journeyKey }) => journeyKey)).toEqual(keys);
  });
});
