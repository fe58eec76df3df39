/** A refusal from the answers service: a code, and a message for the traveller. */
export interface ErrorBody {
  error: string;
  message: string;
  chat_id?: string;
}

export function isErrorBody(body: unknown): body is ErrorBody {
  const { error, message } = (body ?? {}) as Partial<ErrorBody>;
  return typeof error === 'string' && typeof message === 'string';
}

/** Thrown when the answers service itself refuses a question. */
export class ChatError extends Error {
  override readonly name = 'ChatError';
  readonly code: string;
  readonly userMessage: string;
  readonly chatId?: string;

  constructor({ error, message, chat_id }: ErrorBody) {
    super(message);
    this.code = error;
    this.userMessage = message;
    this.chatId = chat_id;
  }
}
