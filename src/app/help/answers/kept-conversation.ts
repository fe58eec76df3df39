import { readSession, writeSession } from '../../platform/storage/session-storage';
import type { AiSearchTurn, Conversation } from './conversation';
import { isStreaming, untouched } from './conversation';
import { forgetConversation, STORAGE_KEY } from './forget-conversation';

type Kept = Pick<Conversation, 'page' | 'activeChatId' | 'turns'>;

/** Stores a conversation until the app's window is closed. While a question is being answered, the last stored version stays. */
export function keepConversation(now: Conversation) {
  if (isStreaming(now)) return;
  if (!now.turns.length) return forgetConversation();
  const turns = now.turns.map(({ question, answer, error }) => ({ question, answer, isStreaming: false, error }));
  writeSession(STORAGE_KEY, { page: now.page, activeChatId: now.activeChatId, turns } satisfies Kept);
}

/** The stored conversation, or null if there is none or it can't be read. */
export function keptConversation(): Conversation | null {
  const kept = readSession<Partial<Kept>>(STORAGE_KEY);
  const turns = Array.isArray(kept?.turns) ? (kept.turns as AiSearchTurn[]).filter(isTurn) : [];
  if (!turns.length) {
    forgetConversation();
    return null;
  }
  return {
    ...untouched,
    page: kept!.page === 'active' ? 'active' : 'search',
    activeChatId: kept!.activeChatId ?? null,
    turns: turns.map((turn) => ({ ...turn, isStreaming: false })),
  };
}

const isTurn = (turn: Partial<AiSearchTurn> | null) => typeof turn?.question === 'string' && typeof turn.answer === 'string';
