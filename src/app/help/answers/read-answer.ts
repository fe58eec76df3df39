import type { Observable } from 'rxjs';
import { from } from 'rxjs';
import { ChatError, isErrorBody } from './chat-error';

export interface AiSearchStreamEvent {
  /** The whole answer so far. */
  accumulatedContent: string;
  chatId: string | null;
  /** Whether the answer is complete. */
  done: boolean;
}

/** Reads an answer while it arrives. Each event contains the text so far, however the data is split. */
export const readAnswer = (body: ReadableStream<Uint8Array>): Observable<AiSearchStreamEvent> => from(eventsOf(body.getReader()));

async function* eventsOf(reader: ReadableStreamDefaultReader<Uint8Array>): AsyncGenerator<AiSearchStreamEvent> {
  const decoder = new TextDecoder();
  let waiting = '';
  let answer: AiSearchStreamEvent = { accumulatedContent: '', chatId: null, done: false };
  for (let read = await reader.read(); !read.done; read = await reader.read()) {
    const frames = `${waiting}${decoder.decode(read.value, { stream: true })}`.split('\n\n');
    waiting = frames.pop()!;
    for (const payload of frames.map(payloadOf)) {
      if (payload === '[DONE]') {
        yield { ...answer, done: true };
        return;
      }
      const data = parse(payload);
      if (data === undefined) continue;
      if (isErrorBody(data)) throw new ChatError(data);
      const { content, chat_id } = (data ?? {}) as { content?: string | null; chat_id?: string | null };
      answer = { ...answer, accumulatedContent: answer.accumulatedContent + (content || ''), chatId: chat_id || answer.chatId };
      yield answer;
    }
  }
  yield { ...answer, done: true };
}

/** The content of the frame's first `data` line. */
function payloadOf(frame: string) {
  const lines = frame.split('\n').map((line) => line.trim());
  return lines.find((line) => line.startsWith('data:'))?.replace(/^data: ?/, '');
}

function parse(payload = ''): unknown {
  try {
    return JSON.parse(payload) as unknown;
  } catch {
    return undefined;
  }
}
