import { TestBed } from '@angular/core/testing';
import { firstValueFrom, lastValueFrom, of, take, throwError, toArray } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { silence } from '../../../testing/silence';
import { IdentityTokens } from '../../core/api/identity-tokens';
import { AiSearchService } from './ai-search-service';

let airline: TestAirline;
const getAuth0Token = vi.fn<IdentityTokens['getAuth0Token']>();
beforeEach(() => {
  airline = new TestAirline();
  getAuth0Token.mockReturnValue(of(null));
  const identity = { getAuth0Token, currentAuth0Token: 'held', authTokenExpired: false };
  TestBed.configureTestingModule({ providers: [...airline.providers, { provide: IdentityTokens, useValue: identity }] });
});
const ask = (question: string, chatId: string | null = null) =>
  lastValueFrom(TestBed.inject(AiSearchService).searchStream(question, chatId).pipe(toArray()));
const sent = async (path = 'chat') => (await airline.calls(path)).at(-1)!;

it('returns the answer while it is being written, and continues a conversation by its id', async () => {
  const events = await ask('Can I bring my dog?');
  expect(events.length).toBeGreaterThan(10);
  expect(events[0]).toMatchObject({ accumulatedContent: 'Small ', done: false });
  expect(events.at(-1)!.accumulatedContent).toMatch(/^Small dogs and cats .* security\.$/s);
  const first = await sent();
  expect(first.body).toEqual({ message: 'Can I bring my dog?' });
  expect(first.headers).toMatchObject({ accept: 'text/event-stream', 'content-type': 'application/json' });
  expect(first.headers).not.toHaveProperty('authorization');
  expect(first.headers).not.toHaveProperty('platform');

  getAuth0Token.mockReturnValue(of('secret'));
  const { chatId } = events.at(-1)!;
  expect((await ask('And a cat, in one piece?', chatId)).at(-1)).toMatchObject({ chatId, done: true });
  expect(await sent()).toMatchObject({
    body: { message: 'And a cat, in one piece?', chat_id: chatId },
    headers: { authorization: 'Bearer secret' },
  });
});

it('accepts an answer in one piece', async () => {
  expect(await ask('Dogs, in one piece')).toEqual([
    { accumulatedContent: expect.stringContaining('Small dogs') as string, chatId: expect.any(String) as string, done: true },
  ]);
});

it("fails with the service's own message, or else with the status", async () => {
  await expect(ask('Did this chat expire?')).rejects.toMatchObject({
    code: 'chat_expired',
    userMessage: expect.stringMatching(/expired/) as string,
  });
  await airline.trouble({ operation: 'chat', status: 503 });
  await expect(ask('Dogs?')).rejects.toThrow('HTTP 503: Service Unavailable');
});

it("sends nothing if the traveller's identity can't be determined", async () => {
  getAuth0Token.mockReturnValue(throwError(() => new Error('offline')));
  await expect(ask('Dogs?')).rejects.toThrow('offline');
  expect(await airline.calls('chat')).toEqual([]);
});

it('cancels the request when nobody listens any more, and after 30 seconds without data', async () => {
  const fetched = vi.spyOn(globalThis, 'fetch');
  await firstValueFrom(TestBed.inject(AiSearchService).searchStream('Dogs?', null).pipe(take(1)));
  expect(fetched.mock.calls[0]![1]!.signal!.aborted).toBe(true);
  fetched.mockRestore();

  vi.useFakeTimers();
  silence();
  const answer = expect(ask('Dogs?')).rejects.toThrow(/timeout/i);
  await vi.advanceTimersByTimeAsync(30_000);
  await answer;
});

it('sends a rating for a conversation', async () => {
  await firstValueFrom(TestBed.inject(AiSearchService).addFeedback('c1', false));
  expect((await sent('feedback')).body).toEqual({ chat_id: 'c1', helpful: false });
});
