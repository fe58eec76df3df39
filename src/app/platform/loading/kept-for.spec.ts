import { Subject } from 'rxjs';
import { keptFor } from './kept-for';

/** Reads with answers that the test gives, and lists what everybody who asked has got. */
function keepForAnHour() {
  const reads: Subject<string>[] = [];
  const got: string[] = [];
  const read = () => {
    const answer = new Subject<string>();
    reads.push(answer);
    return answer;
  };
  const kept$ = keptFor(60 * 60_000, read, (answer) => answer !== 'half');
  const ask = () => kept$.subscribe({ next: (answer) => got.push(answer), error: () => got.push('failed') });
  const answer = (text: string) => {
    reads.at(-1)!.next(text);
    reads.at(-1)!.complete();
  };
  return { reads, got, ask, answer, fail: () => reads.at(-1)!.error(new Error('no')) };
}

beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-02-09T08:00') }));

it('reads once for everybody who asks within its age, and again after it', () => {
  const { reads, got, ask, answer } = keepForAnHour();
  ask();
  ask();
  answer('snow');
  vi.setSystemTime(new Date('2027-02-09T08:59'));
  ask();
  expect(reads).toHaveLength(1);
  vi.setSystemTime(new Date('2027-02-09T09:01'));
  ask();
  answer('sun');
  expect(got).toEqual(['snow', 'snow', 'snow', 'sun']);
});

it('keeps the old answer if a new read fails, and tries again the next time', () => {
  const { got, ask, answer, fail } = keepForAnHour();
  ask();
  fail();
  ask();
  answer('snow');
  vi.setSystemTime(new Date('2027-02-10T08:00'));
  ask();
  fail();
  ask();
  answer('sun');
  expect(got).toEqual(['failed', 'snow', 'snow', 'sun']);
});

it('passes on half an answer only if there is no whole one, and keeps neither', () => {
  const { reads, got, ask, answer } = keepForAnHour();
  ask();
  answer('half');
  ask();
  answer('snow');
  vi.setSystemTime(new Date('2027-02-10T08:00'));
  ask();
  answer('half');
  ask();
  expect([got, reads.length]).toEqual([['half', 'snow', 'snow'], 4]);
});

it('gives the old answer to somebody who waits too long for a new one, and the new one to the next', async () => {
  vi.useFakeTimers({ now: new Date('2027-02-09T08:00') });
  const { got, ask, answer } = keepForAnHour();
  ask();
  answer('snow');
  vi.setSystemTime(new Date('2027-02-10T08:00'));
  ask();
  await vi.advanceTimersByTimeAsync(3000);
  answer('sun');
  ask();
  expect(got).toEqual(['snow', 'snow', 'sun']);
});
