import type { CancellationPenalty } from './cancellation-penalties';
import { describeNonRefundableRanges, isFullyNonRefundable, isFullPenalty, penaltySize } from './cancellation-penalties';

const now = Date.parse('2027-05-10T12:00:00Z');
const begun = '2027-05-09T00:00:00-06:00';
const nights = (start: string, end: string) => ({ start: `2027-05-${start}T00:00:00-06:00`, end: `2027-05-${end}T00:00:00-06:00` });

it.each<[string, boolean, CancellationPenalty[] | null, string | null, boolean]>([
  // refundable, penalties, the end of the non-refundable nights, which begin on May 20
  ['a refundable rate without penalties', true, [], null, false],
  ['a refundable rate with a night that is never refunded', true, [], '21', false],
  ['a refundable rate whose nights are all never refunded', true, [], '22', true],
  ['a rate that is not refundable', false, null, null, true],
  ['a rate that is not refundable, with a night that is never refunded', false, [], '21', true],
  ['a penalty of the whole price that has begun', true, [{ start: begun, percent: '100%' }], null, true],
  ['a penalty of half the price', true, [{ start: begun, percent: '50%' }], null, false],
  ['a penalty of the whole price that begins in an hour', true, [{ start: '2027-05-10T07:00:00-06:00', percent: '100%' }], null, false],
])('knows whether the whole price is lost: %s', (_, refundable, penalties, until, lost) => {
  expect(isFullyNonRefundable(300, 2, refundable, penalties, until ? [nights('20', until)] : null, now)).toBe(lost);
});

it.each([
  [{ nights: 2 }, true],
  [{ nights: '2' }, true],
  [{ nights: '0', amount: '300' }, true],
  [{ nights: 1, amount: '300' }, false],
  [{ amount: '$300.00' }, true],
  [{ amount: '299.99' }, false],
  [{}, true],
])('knows whether the penalty %j takes the whole price of a non-refundable stay (2 nights for 300)', (penalty, full) => {
  expect(isFullPenalty(penalty, 2, 300, [nights('20', '21'), nights('21', '22')])).toBe(full);
});

it('measures a penalty by its amount, else its percentage, else its nights', () => {
  expect([{ amount: '$12.50', nights: 1 }, { percent: '50%' }, { percent: '0', nights: 2 }, {}].map(penaltySize)).toEqual([12.5, 50, 2, 0]);
});

it.each(['America/New_York', 'Asia/Tokyo'])("shows the hotel's days on a device in %s", (zone) => {
  vi.stubEnv('TZ', zone);
  const [first, second, third] = [nights('01', '02'), { start: '2027-05-05', end: '2027-05-06' }, nights('10', '12')];
  expect(describeNonRefundableRanges([first, second])).toBe(
    'from May 1, 2027 to May 2, 2027 and from May 5, 2027 to May 6, 2027 (property local time)',
  );
  expect(describeNonRefundableRanges([first, second, third])).toBe(
    'from May 1, 2027 to May 2, 2027, from May 5, 2027 to May 6, 2027 and from May 10, 2027 to May 12, 2027 (property local time)',
  );
});
