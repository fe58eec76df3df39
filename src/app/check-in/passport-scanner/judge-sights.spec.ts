import { compareClocks } from '../../core/model/time/airline-now';
import { judgeSights } from './judge-sights';
import type { Sight } from './reading/read-picture';

const SECOND = 1000;
const passport = (surname: string, expirationDate = '12/24/2026'): Sight => ({ is: 'passport', passport: { surname, expirationDate } });
const [nothing, print, unclear]: Sight[] = [{ is: 'nothing' }, { is: 'print' }, { is: 'unclear' }];

/** The outcome of the sights, at one per second. */
function judge(...sights: Sight[]) {
  const next = judgeSights();
  for (const [i, sight] of sights.entries()) {
    const outcome = next(sight, i * SECOND);
    if (outcome) return [outcome.reason ?? outcome.data?.surname, i];
  }
  return 'goes on';
}
const times = (count: number, sight: Sight) => Array.from({ length: count }, () => sight);

beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 23, 30) }));

it.each([
  ['a passport on its last day, read twice', [passport('SATO'), unclear!, passport('SATO')], ['SATO', 2]],
  ['two pictures that differ', [passport('SATO'), passport('SAT0')], 'goes on'],
  ['a passport that expired yesterday', times(2, passport('SATO', '12/23/2026')), ['expired', 1]],
  ['a visa', times(2, { is: 'other document' }), ['not_recognized', 1]],
  ['another page for 20 seconds', times(60, print!), ['not_recognized', 20]],
  ['the right page, too blurred', [unclear!, ...times(60, print!)], ['timeout', 45]],
  ['an empty table', times(60, nothing!), ['timeout', 45]],
])('judges %s', (_, sights, expected) => {
  expect(judge(...sights)).toEqual(expected);
});

it('accepts a valid passport on a phone whose date is wrong', () => {
  const now = Date.now();
  vi.setSystemTime(new Date(2028, 0, 1));
  compareClocks(now);
  expect(judge(...times(2, passport('SATO')))).toEqual(['SATO', 1]);
});
