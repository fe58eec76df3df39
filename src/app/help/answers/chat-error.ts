/** How the answers service refuses: a code, and a text for the traveller. */
export interface ErrorBody {
  error: string;
  message: string;
  chat_id?: string;
}

export function isErrorBody(body: unknown): body is ErrorBody {
  const { error, message } = (body ?? {}) as Partial<ErrorBody>;
  return typeof error === 'string' && typeof message === 'string';
}

/** A refusal of the answers service itself. */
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
