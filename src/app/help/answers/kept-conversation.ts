import { readSession, writeSession } from '../../platform/storage/session-storage';
import type { AiSearchTurn, Conversation } from './conversation';
import { isStreaming, untouched } from './conversation';
import { forgetConversation, STORAGE_KEY } from './forget-conversation';

type Kept = Pick<Conversation, 'page' | 'activeChatId' | 'turns'>;

/** Keeps a talk for as long as the app's window lives. One that is being answered is kept as it was before. */
export function keepConversation(now: Conversation) {
  if (isStreaming(now)) return;
  if (!now.turns.length) return forgetConversation();
  const turns = now.turns.map(({ question, answer, error }) => ({ question, answer, isStreaming: false, error }));
  writeSession(STORAGE_KEY, { page: now.page, activeChatId: now.activeChatId, turns } satisfies Kept);
}

/** The talk that was kept, if there is one that can be read. */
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
