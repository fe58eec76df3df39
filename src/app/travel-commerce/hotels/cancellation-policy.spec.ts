import type { CancellationPenalty } from '../../core/model/hotels/cancellation-penalties';
import { compareClocks } from '../../core/model/time/airline-now';
import { buildCancellationPolicyMessages } from './cancellation-policy';
import { buildRefundTag } from './refund-tag';

// A hotel in Los Angeles: arrival on May 20, 2027, 300 dollars for three nights.
const [checkIn, checkOut] = ['2027-05-20', '2027-05-23'];
const now = Date.parse('2027-05-01T12:00:00-07:00');
const may = (day: string, time = '18:00:00') => `2027-05-${day}T${time}.000-07:00`;
const tl = '(property local time)';
const closes = (time: string) =>
  `The cancellation window closes on ${time} ${tl}, at which time the booking will become fully non-refundable.`;
const noShow = expect.stringMatching(/^If you fail to check in/) as string;
const lost = 'If you cancel your reservation, you will not receive a refund or credit to use for a future stay.';

const policy = (windows?: CancellationPenalty[] | null, refundable = true, ranges?: { start: string; end: string }[]) =>
  buildCancellationPolicyMessages(checkIn, checkOut, 300, refundable, windows, ranges, now).map(({ message, subMessages }) =>
    subMessages ? [message, ...subMessages] : message,
  );
const tag = (windows?: CancellationPenalty[] | null, refundable = true, out = checkOut) =>
  buildRefundTag(checkIn, out, 300, refundable, windows, null, now).text;

it.each(['America/New_York', 'Asia/Tokyo'])('shows deadlines in the hotel’s time on a device in %s', (zone) => {
  vi.stubEnv('TZ', zone);
  const windows = [{ start: may('17'), percent: '100%' }];
  const end = `between May 17, 2027 at 06:00 PM and May 19, 2027 at 11:59 PM ${tl}`;
  expect(policy(windows)).toEqual([
    `Free cancellations until May 17, 2027 at 06:00 PM ${tl}.`,
    `Cancellations ${end} are subject to a 100% penalty of the total booking price (the full cost of the hotel booking).`,
    closes('May 19, 2027 at 11:59 PM'),
    noShow,
  ]);
  expect(policy([])).toEqual([`Free cancellations before May 20, 2027 ${tl}.`, noShow]);
  // Late in the evening in Los Angeles, it is already the next day in New York and Tokyo.
  expect(tag([{ start: may('17', '23:30:00'), end: may('20'), percent: '100%' }])).toBe('Refundable until 05/17/2027');
});

it('goes by the airline’s clock on a phone whose date is wrong', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2027-05-18T12:00:00-07:00') });
  compareClocks(now);
  const windows = [{ start: may('17'), end: may('20'), percent: '100%' }];
  expect(buildRefundTag(checkIn, checkOut, 300, true, windows).text).toBe('Refundable until 05/17/2027');
  expect(buildCancellationPolicyMessages(checkIn, checkOut, 300, true, windows)[0]!.message).toMatch(/^Free cancellations until May 17/);
});

it('says when cancelling is free between two penalties, and what each penalty costs', () => {
  const windows = [
    { start: may('16'), end: may('17'), amount: '300.00', currency: 'USD' },
    { start: may('02'), end: may('03'), percent: '0' },
    { start: may('04'), end: may('05'), percent: '0' },
    { start: may('10'), end: may('12'), nights: '1' },
    { start: may('17'), end: may('21'), nights: '3' },
  ];
  const between = (a: string, b: string) => `between May ${a}, 2027 at 06:00 PM and May ${b}, 2027 at 06:00 PM ${tl}`;
  expect(policy(windows)).toEqual([
    `Free cancellations until May 10, 2027 at 06:00 PM ${tl}.`,
    `Cancellations ${between('10', '12')} are subject to a 1 night penalty plus taxes and fees.`,
    `Free cancellations ${between('12', '16')}.`,
    `Cancellations ${between('16', '17')} will result in a USD 300.00 (the full cost of the hotel booking) penalty charge.`,
    `Cancellations ${between('17', '21')} are subject to a 3 nights penalty plus taxes and fees (the full cost of the hotel booking).`,
    closes('May 21, 2027 at 06:00 PM'),
    noShow,
  ]);
});

it('leaves out past penalties and those without a unit, and says "now" for one that has begun', () => {
  const windows = [
    { start: '2027-04-01T00:00:00-07:00', end: '2027-04-10T00:00:00-07:00', nights: 1 },
    { start: '2027-04-10T00:00:00-07:00', end: may('10'), nights: 2 },
    { start: may('10'), end: may('19'), amount: '50' },
  ];
  expect(policy(windows)).toEqual([
    `Cancellations between now and May 10, 2027 at 06:00 PM ${tl} are subject to a 2 nights penalty plus taxes and fees.`,
    closes('May 19, 2027 at 11:59 PM'),
    noShow,
  ]);
});

it('lists the non-refundable nights with every penalty', () => {
  const nights = `from May 21, 2027 to May 22, 2027 ${tl}`;
  const ranges = [{ start: '2027-05-21', end: '2027-05-22' }];
  const until = `May 17, 2027 at 06:00 PM ${tl}`;
  const never = `Any booked nights ${nights} are completely non-refundable.`;
  expect(policy([{ start: may('17'), end: may('20'), nights: 1 }], true, ranges)).toEqual([
    [`Cancellations before ${until}`, never, `Free cancellations until ${until} for all nights excluding non-refundable nights ${nights}.`],
    [
      `Cancellations between May 17, 2027 at 06:00 PM and May 20, 2027 at 06:00 PM ${tl}`,
      never,
      `There will be a 1 night penalty plus taxes and fees in addition to any nights which are non-refundable ${nights}.`,
    ],
    closes('May 20, 2027 at 06:00 PM'),
    noShow,
  ]);
  expect(policy(null, true, ranges)[0]).toBe(`Free cancellations before May 20, 2027 ${tl} excluding non-refundable nights ${nights}`);
});

it.each<[string, CancellationPenalty[] | null, boolean, string]>([
  ['no penalties', [], true, 'Refundable'],
  ['no refund', null, false, 'Non-refundable'],
  ['a full penalty that has begun', [{ start: '2027-04-30T00:00:00-07:00', percent: '100%' }], true, 'Non-refundable'],
  ['a penalty of all nights that has begun', [{ start: '2027-04-30T00:00:00-07:00', nights: '3' }], true, 'Non-refundable'],
  ['a full penalty that reaches into the stay', [{ start: may('17'), end: may('20'), nights: 3 }], true, 'Refundable until 05/17/2027'],
  ['a penalty for only part of the price', [{ start: may('17'), end: may('20'), nights: 2 }], true, 'Partially refundable'],
  ['a full penalty that ends before the stay', [{ start: may('17'), end: may('18'), nights: 3 }], true, 'Partially refundable'],
  [
    'a partial penalty followed by a full one',
    [
      { start: may('10'), end: may('17'), nights: 1 },
      { start: may('17'), end: may('20'), percent: '100' },
    ],
    true,
    'Partially refundable until 05/17/2027',
  ],
])('tags a rate with %s', (_, windows, refundable, text) => {
  expect(tag(windows, refundable)).toBe(text);
  if (text === 'Non-refundable') expect(policy(windows, refundable)).toEqual([lost]);
});
