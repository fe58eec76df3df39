/*
 * Checks that an answer arriving as a stream of frames is put together correctly, however the
 * bytes are split and whether it ends normally, early or with an error. Text is encoded, queued in
 * a stream that then closes, and read to the end, so a test sees the collected events at once.
 * Cases that need a broken or unusual frame spell out the raw text instead.
 */
import { lastValueFrom, toArray } from 'rxjs';
import { readAnswer } from './read-answer';

function bodyOf(pieces: Uint8Array[]) {
  return new ReadableStream<Uint8Array>({
    start(controller) {
      pieces.forEach((piece) => controller.enqueue(piece));
      controller.close();
    },
  });
}
const read = (...pieces: Uint8Array[]) => lastValueFrom(readAnswer(bodyOf(pieces)).pipe(toArray()));
const bytes = (text: string) => new TextEncoder().encode(text);
const frame = (data: object) => `data: ${JSON.stringify(data)}\n\n`;
/**
 * The closing event repeats the whole text. Its chat ID stays null unless a frame carried one.
 */
const last = (accumulatedContent: string, chatId: string | null = null) => ({ accumulatedContent, chatId, done: true });

it('returns the same wherever the data is split, even inside a frame or a character', async () => {
  const whole = bytes(`${frame({ content: 'Café ', chat_id: 'c1' })}${frame({ content: '✈ Köln' })}data: [DONE]\n\n`);
  const events = [
    { accumulatedContent: 'Café ', chatId: 'c1', done: false },
    { accumulatedContent: 'Café ✈ Köln', chatId: 'c1', done: false },
    last('Café ✈ Köln', 'c1'),
  ];
  // Some cuts fall inside the two bytes of `é` or the three of `✈`, so the decoder must hold an
  // incomplete character until the next piece.
  for (let cut = 1; cut < whole.length; cut += 1) expect(await read(whole.slice(0, cut), whole.slice(cut))).toEqual(events);
});

it.each([
  ['"[DONE]" without a space', `${frame({ content: 'Yes' })}data:[DONE]\n\n${frame({ content: ' late' })}`, 'Yes'],
  ['a body that ends in the middle of a frame', `${frame({ content: 'Yes' })}data: {"content": "half`, 'Yes'],
  ['frames that never end with two line feeds', 'data: {"content":"Yes"}\r\n\r\ndata: [DONE]\r\n\r\n', ''],
  ["data that isn't JSON", `data: <html>\n\n${frame({ content: 'Yes' })}`, 'Yes'],
  ['other fields, and a second line of data', 'event: word\r\nid: 1\ndata: {"content":"Yes"}\r\ndata: {"content":"No"}\n\n', 'Yes'],
  ['comments that keep the connection open', `: wait\n\n${frame({ content: 'Yes' })}`, 'Yes'],
])('completes the answer after %s', async (_, text, answer) => {
  // Compares only the closing event, because the number of events before it differs between the
  // cases.
  expect((await read(bytes(text))).at(-1)).toEqual(last(answer));
});

it("fails with the service's message, even in the middle of an answer", async () => {
  const refusal = { error: 'chat_idle', message: 'This chat has ended.', chat_id: 'c1' };
  // `toArray` emits only on completion, so the error rejects the promise and the `Yes` already
  // read is lost.
  const answer = read(bytes(frame({ content: 'Yes' }) + frame(refusal)));
  await expect(answer).rejects.toMatchObject({ name: 'ChatError', code: 'chat_idle', userMessage: 'This chat has ended.', chatId: 'c1' });
});
