/*
 * Checks the pure functions that turn one Conversation into the next, without Angular or a
 * network. The helpers build stream events and failures, and talk() runs whole rounds of ask() and
 * receive() from the untouched state. Each answer is delivered with the generation of its
 * question, because receive() returns the conversation unchanged for another number. Tests that
 * expect no change compare with toBe, so even an equal copy would fail.
 */
import { ChatError } from './chat-error';
import type { Conversation } from './conversation';
import { ask, receive, reset, stepBack, untouched } from './conversation';

/**
 * The content is the whole text so far, not just the new piece, as receive() replaces the answer
 * with it.
 */
const event = (accumulatedContent: string, { chatId = null as string | null, done = false } = {}) => ({ accumulatedContent, chatId, done });
const end = (text: string, chatId: string | null = null) => event(text, { chatId, done: true });
const refusal = (error: string) => ({ failure: new ChatError({ error, message: 'Please ask again.' }) });

/** Asks each question and answers it before the next one. */
const talk = (...questions: string[]) =>
  questions.reduce<Conversation>((now, question, i) => {
    // Asks in multi-turn mode, so earlier turns stay. The i-th answer brings the id chat-i, which
    // shows which of the ids is kept.
    const asked = ask(now, question, true);
    return receive(asked, asked.generation, end(`${question}!`, `chat-${i}`));
  }, untouched);
const questions = ({ turns }: Conversation) => turns.map(({ question }) => question);

// The second answer brings chat-1, but the id stays chat-0, since receive() takes a new id only
// while there is none.
it('continues the same conversation, and accepts no question while it answers', () => {
  const two = talk('Wifi', 'Pets');
  expect(two).toMatchObject({
    page: 'active',
    activeChatId: 'chat-0',
    turns: [{ answer: 'Wifi!' }, { answer: 'Pets!', isStreaming: false }],
  });
  const asking = ask(two, 'Bags', true);
  expect(ask(asking, 'Seats', true)).toBe(asking);
});

// The first answer is still streaming and has already set the id c1. In single mode ask() accepts
// the next question anyway, and drops both the old turn and its id.
it('starts a new conversation with each question if only one is answered at a time', () => {
  const first = ask(untouched, 'Wifi', false);
  const second = ask(receive(first, first.generation, event('It', { chatId: 'c1' })), 'Pets', false);
  expect(second).toMatchObject({ activeChatId: null, turns: [{ question: 'Pets', answer: '', isStreaming: true }] });
});

// The newer question uses single mode, because multi-turn mode would refuse it while Wifi is still
// being answered.
it.each([
  ['a newer question', (now: Conversation) => ask(now, 'Pets', false)],
  ['a reset', reset],
  ['a step back', (now: Conversation) => stepBack(now, true)],
])('ignores answers that were requested before %s', (_, change) => {
  // Three questions bring the generation to 3, and each change raises it to 4. The late answer
  // still carries 3, so neither its text nor its failure may alter anything.
  const asked = ask(talk('Bags', 'Seats'), 'Wifi', true);
  const later = change(asked);
  expect(receive(later, asked.generation, end('Late'))).toBe(later);
  expect(receive(later, asked.generation, { failure: new Error('late') })).toBe(later);
});

it('undoes one question after the other, and returns to the search page at the end', () => {
  const one = stepBack(talk('Wifi', 'Pets'), true);
  expect([questions(one), one.page, one.activeChatId]).toEqual([['Wifi'], 'active', 'chat-0']);
  // Removing the only turn left is a full reset, so the id goes too. In single mode, one step back
  // resets at once.
  expect(stepBack(one, true)).toMatchObject({ page: 'search', activeChatId: null, turns: [] });
  expect(stepBack(ask(untouched, 'Wifi', false), false)).toMatchObject({ page: 'search', turns: [] });
});

it.each([
  ['the chat has ended', '', refusal('chat_expired'), { answer: '', error: 'Please ask again.' }, null],
  ['the service refuses in the middle of the answer', 'Half', refusal('busy'), { answer: '', error: 'Please ask again.' }, 'chat-0'],
  [
    'there is no answer',
    '',
    { failure: new Error('HTTP 503') },
    { error: expect.stringMatching(/^We couldn't find any matches/) as string },
    'chat-0',
  ],
  [
    'the connection is lost in the middle of the answer',
    'Half',
    { failure: new Error('lost') },
    { answer: 'Half', error: 'This answer is incomplete. Please ask again.' },
    'chat-0',
  ],
])('explains why a question failed when %s, and keeps the earlier answers', (_, text, failure, told, chatId) => {
  // An earlier finished turn is needed to show that the failure touches only the newest one, and
  // that chat-0 survives unless the code ends the chat.
  const asked = ask(talk('Wifi'), 'Pets', true);
  const now = receive(receive(asked, asked.generation, event(text)), asked.generation, failure);
  expect(now.turns).toEqual([expect.objectContaining({ answer: 'Wifi!' }), expect.objectContaining({ isStreaming: false, ...told })]);
  expect(now.activeChatId).toBe(chatId);
});

// The second event repeats the first sign in plain form. Signs are raised in the incoming text and
// not in the stored answer, otherwise the first one would be wrapped twice.
it('raises each trademark sign only once, however often the text grows', () => {
  const asked = ask(untouched, 'Fares', true);
  const now = receive(receive(asked, asked.generation, event('Tavry®')), asked.generation, end('Tavry® and Velmar™'));
  expect(now.turns[0]!.answer).toBe('Tavry<sup>®</sup> and Velmar<sup>™</sup>');
});
