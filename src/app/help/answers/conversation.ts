import { ChatError } from './chat-error';
import type { AiSearchStreamEvent } from './read-answer';

/** A question with its answer. */
export interface AiSearchTurn {
  question: string;
  /** The answer so far, with HTML for raised trademark signs. */
  answer: string;
  isStreaming: boolean;
  /** Shown instead of an answer, or below an incomplete one. */
  error: string | null;
}

/** The questions and answers since the search page. Every change creates a new object. */
export interface Conversation {
  page: 'search' | 'active';
  /** The id by which the service knows what was said before. */
  activeChatId: string | null;
  /** Oldest first. */
  turns: readonly AiSearchTurn[];
  /** Increases with every question and every step back, so that late answers to earlier questions are ignored. */
  generation: number;
}

const NO_MATCH = "We couldn't find any matches for your search. Try rewording or phrasing as a question to get the most helpful results.";
const INCOMPLETE = 'This answer is incomplete. Please ask again.';
/** With these codes the service ends a conversation, and the next question starts a new one. */
const CHAT_ENDING_CODES = ['chat_expired', 'chat_idle', 'chat_too_long'];

export const untouched: Conversation = { page: 'search', activeChatId: null, turns: [], generation: 0 };

export const isStreaming = ({ turns }: Conversation) => turns.some((turn) => turn.isStreaming);

/**
 * Adds a question. If only one is answered at a time, it replaces the last one. A conversation accepts no question while it is being
 * answered.
 */
export function ask(now: Conversation, question: string, multiTurn: boolean): Conversation {
  if (!question || (multiTurn && isStreaming(now))) return now;
  const turn: AiSearchTurn = { question, answer: '', isStreaming: true, error: null };
  return {
    page: 'active',
    activeChatId: multiTurn ? now.activeChatId : null,
    turns: multiTurn ? [...now.turns, turn] : [turn],
    generation: now.generation + 1,
  };
}

/** Adds the latest part of the answer, or a failure, to the newest question. */
export function receive(now: Conversation, generation: number, what: AiSearchStreamEvent | { failure: unknown }): Conversation {
  const turn = now.turns.at(-1);
  if (!turn || generation !== now.generation) return now;
  const withTurn = (changed: Partial<AiSearchTurn>) => [...now.turns.slice(0, -1), { ...turn, ...changed }];
  if ('failure' in what) {
    const { failure } = what;
    const isOver = failure instanceof ChatError && CHAT_ENDING_CODES.includes(failure.code);
    return { ...now, activeChatId: isOver ? null : now.activeChatId, turns: withTurn(failed(turn, failure)) };
  }
  const { accumulatedContent, chatId, done } = what;
  return {
    ...now,
    activeChatId: now.activeChatId ?? chatId,
    turns: withTurn({ answer: transformTrademarkSymbols(accumulatedContent), isStreaming: !done }),
  };
}

/** Removes the newest question. */
export function stepBack(now: Conversation, multiTurn: boolean): Conversation {
  if (!multiTurn || now.turns.length <= 1) return reset(now);
  return { ...now, turns: now.turns.slice(0, -1), generation: now.generation + 1 };
}

export const reset = ({ generation }: Conversation): Conversation => ({ ...untouched, generation: generation + 1 });

/** If the connection is lost, an incomplete answer stays. If the service refuses, its message replaces the answer. */
function failed({ answer }: AiSearchTurn, failure: unknown): Partial<AiSearchTurn> {
  if (failure instanceof ChatError) return { answer: '', isStreaming: false, error: failure.userMessage };
  return { isStreaming: false, error: answer ? INCOMPLETE : NO_MATCH };
}

const transformTrademarkSymbols = (text: string) => text.replace(/[®™]/g, '<sup>$&</sup>');
